#pragma once
// The figures that can hop round the park's board: which ones the player has, which one he plays, and what they bring together. Each has
// a row of its own that says how it is had: drawn on the board, bought, from a pack, or there from the start.
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Callback.h"

struct LegoLandInfo;
struct LegoTokens;

class LegoLandTokenModel : public Tracked {
public:
    enum class Access { Extraction = 1, Iap, Free, Pack };
    enum class Ability { MachineIncome = 1, LegoBlockAddition, CustomerRefresh, None, Total };
    explicit LegoLandTokenModel(const LegoTokens& row) : row_(row) {}
    int Id() const;
    const std::string& RowName() const;  // of its model on the board
    std::string Name() const;
    Access AccessType() const;
    Ability AbilityType() const;
    float BuffValue() const;
    int Probability() const;  // of its row; the board draws all alike
    std::string Picture(bool isUnlocked) const;

private:
    const LegoTokens& row_;
};

class LegoLandTokens {
public:
    Signal<LegoLandTokenModel&> onTokenUnlocked;
    Signal<int> onCurrentTokenChanged;

    void UpdateInfo(LegoLandInfo& record);
    const std::vector<std::unique_ptr<LegoLandTokenModel>>& All() const { return tokens_; }
    LegoLandTokenModel* GetTokenModel(int id) const;
    std::vector<LegoLandTokenModel*> GetAllLockedTokensList() const;
    // Below 0 when x comes first: those that he lacks before those he has, each by their numbers. None comes first of all.
    int Compare(const LegoLandTokenModel* x, const LegoLandTokenModel* y) const;

    void UnlockToken(LegoLandTokenModel* token);
    LegoLandTokenModel* Draw();  // one that the board still has; none when all are his
    bool IsTokenUnlocked(int id) const;
    void SetTokenShowed(int id);   // the player has looked at it
    bool IsNew(int id) const;      // he has it, and hasn't yet
    bool HasUnlockButNotShowToken() const;

    LegoLandTokenModel& Current() const;
    void SetCurrentToken(int id);  // nothing for one that he hasn't
    bool IsSelectToken(int id) const { return Current().Id() == id; }

    float GetBuffValue(LegoLandTokenModel::Ability ability) const;  // of all that he has

private:
    LegoLandInfo* info_ = nullptr;
    const LegoTokens* rows_ = nullptr;  // for which the figures were made
    std::vector<std::unique_ptr<LegoLandTokenModel>> tokens_;
};
