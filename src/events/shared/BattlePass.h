#pragma once
// The pass of a world: a ladder of levels that its people or its coins climb. A world derives from it, says what counts, adds its
// levels, and joins by one line beside it:
//
//     static const BattlePass::World park(GameType::LegoLand, [] () -> BattlePass& { return Context::Of<LegoLandPass>(); });
#include <memory>
#include <vector>

#include "engine/time/Callback.h"
#include "events/shared/PassModel.h"

class PlayerRecordModel;
enum class GameType;
struct TutorialInfo;

class BattlePass : public Tracked {
public:
    struct Look {
        const char* land;                 // names its pictures: ui/strip_park, ui/pass_park
        const char *title, *details[2];   // text keys
        const char* gifts[2];             // pictures at the foot of the list: for everybody, and for who has bought the pass
        ePropId premium;                  // what opens the premium track, and where the shop has it
        const char* shopId;
        int TutorialInfo::*hint;          // at 1 a hand points at the first gift
        const char* event;                // tells of each new level, and the highest one that was told
        int (PlayerRecordModel::*told)() const;
        void (PlayerRecordModel::*tell)(int);
    };
    struct World {
        World(GameType world, BattlePass& (*pass)());
    };
    static BattlePass* Of(GameType world);  // none: it has no pass
    static BattlePass* Any();               // for tools

    const Look look;
    virtual BigInteger Progress() const = 0;  // towards the levels' targets
    virtual std::string LevelText() const;
    int PassLv() const;         // how many levels are reached
    void UpdateBattlePassLv();  // tells of a step towards the next level, and whether it is reached
    Signal<> onProgress;
    Signal<int> onPassLvChanged;
    void Report() const;        // each level once in a player's life

    const std::vector<std::unique_ptr<PassModel>>& GetAllPass() const { return levels_; }
    PassModel* GetPassModel(int lv) const;
    PassModel* GetCurrentModel() const { return GetPassModel(PassLv()); }  // none before the first level
    PassModel& GetNextModel() const;                                       // the last one when all are reached

    bool HasPremium() const;
    bool CanClickClaim() const;                      // a gift waits
    bool GetReward(PassModel& level, bool isPay);    // marks and pays it; false when it can't be claimed
    std::vector<PropInfo> ClaimAll();                // when its event is over
    AquariumPassInfo& InfoOf(int lv);                // asked for anew each time, since a cloud save replaces it

protected:
    explicit BattlePass(const Look& look) : look(look) {}
    void Add(int lv, BigInteger target, const std::string& freeRewards, const std::string& paidRewards);
    virtual std::vector<AquariumPassInfo>& Infos() const = 0;
    template <class News>
    void Follow(News& steps) {  // towards the next level
        steps.Add({this, &BattlePass::UpdateBattlePassLv});
        toldLv_ = PassLv();
    }

private:
    void CheckPassInfosInit();
    std::vector<std::unique_ptr<PassModel>> levels_;
    int toldLv_ = 0;
};
