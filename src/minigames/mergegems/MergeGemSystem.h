#pragma once
// The board on which the player merges gems. A slot is empty, holds a closed box, or a gem that pays every four seconds until the
// common counter is full and he collects. Two equal gems become one of the next level; the highest leaves the board and pays for
// ever. All of it works without a panel: the cells, the counter and the button of the main screen only show it.
#include <map>
#include <set>

#include "core/Kinds.h"
#include "core/TimeCounter.h"
#include "engine/numbers/BigInteger.h"
#include "engine/scene/Ref.h"

class GameObject;
class GemMaxLevelNode;
struct MergeGemsInfo;
struct PlayerInfo;

// A cell of the board's panel.
struct IMergeGemsHandler {
    virtual void Catch(GameObject* target) = 0;  // this gem's picture is the cell's from now on, and flies there
    virtual GameObject* GetReceiver() = 0;       // the picture that it has now
    virtual void SelectType(GemType type) = 0;   // lights up if it holds the same
    virtual void SwitchType(GemType type) = 0;
    virtual void Shake(const BigInteger& reward) = 0;

protected:
    ~IMergeGemsHandler() = default;
};

// The button of the main screen.
struct IMergeGemNode {
    enum class State { None, Box, Exclaim, Reward };  // boxes wait, the board is full, money waits
    virtual void ChangeState(State state, int Num) = 0;
    virtual void GetNewBox(int boxCount, int extraId) = 0;

protected:
    ~IMergeGemNode() = default;
};

class MergeGemSystem : public Tracked {
public:
    static constexpr int MAXLEVEL = 14, ExtraGemMaxLevel = 7;
    static MergeGemSystem& Inst();
    void Initial();  // each time a chapter's scene comes up

    // ---- the board
    GemType GetGemTypeByIndex(int index) const;
    const std::vector<GemType>& GetGemList() const;
    GemType MaxGemType() const { return m_maxGemType; }  // reached so far
    int CheckSize();                                      // grows the board as far as that allows; how many slots it has
    int RandomMaxLv() const { return randomMaxLv_; }      // of a gem from a box
    void SetRandomMaxLv(int level) { randomMaxLv_ = level; }  // until CheckSize
    int GetRandom() const;
    int MaxLevelGemCount() const;
    void SetMaxLevelGemCount(int count);
    void OpenBox(int index);
    // How a finger merges and moves: StartIndex where it takes a gem, ExitIndex where it lets go; -1 is beside the board.
    int StartIndex() const { return m_startIndex; }
    GemType StartType() const { return GetGemTypeByIndex(m_startIndex); }
    void SetStartIndex(int index);
    int ExitIndex() const { return m_exitIndex; }  // while it merges or moves
    void SetExitIndex(int index);

    // ---- what comes
    void AddGem(bool& successful, GemType type, int extraId);
    void ADAddGem(bool state);  // every video that was watched fills the board with boxes
    bool SpecialBox = false;    // the next one brings a gem first
    void ShowNodeNewBox(int extraId);
    std::set<int> NewBoxSet;    // slots whose box hasn't been seen to arrive

    // ---- money
    const BigInteger& Reward() const { return m_reward; }
    BigInteger GetPricePerMin() const;
    void AddMoney(int value);  // collects, so many times over
    const TimeCounter& GetGemSystemTimeCounter() const { return m_timeCounter; }
    const TimeCounter* GetGemTimeCounter(int value) const;

    // ---- who shows it
    void Register(int index, IMergeGemsHandler* handler);
    void Register(IMergeGemNode* node);
    void Register(GemMaxLevelNode* node);
    void RefreshAllRevicer();  // the cells have moved: their gems follow
    void CheckNodeState();
    bool IsFull() const;  // no place is free

private:
    MergeGemsInfo& Info() const;
    void Init();
    void UpdateTimeCounter();
    void Pay(const BigInteger& reward);
    BigInteger GetRewardMoneyByType(GemType type) const;
    bool AddGem(GemType type);
    void Combine(int from, int to);
    void SwitchPos(int from, int to);
    void Show(int index);
    IMergeGemsHandler* Cell(int index) const;
    Vector3 PositionOf(int index) const;

    std::shared_ptr<PlayerInfo> record_;  // whose board this is; another saved game brings another one
    int chapter_ = -100;                  // and in which harbour
    int randomMaxLv_ = 1;
    std::vector<TimeCounter> m_gemRewardTimeCounters;
    TimeCounter _maxGemRewardTimeCounter, m_timeCounter, m_extraTimeCounter;
    GemType m_maxGemType = GemType::None;
    std::map<int, Ref<IMergeGemsHandler>> m_mergeGemsHanderDic;
    Ref<IMergeGemNode> m_node;
    Ref<GemMaxLevelNode> MaxLevelNode;
    BigInteger m_reward;
    bool m_wait = false, m_isEmpty = true;
    int m_needNodeShowNewBox = 0, m_startIndex = -1, m_exitIndex = -1;
};
