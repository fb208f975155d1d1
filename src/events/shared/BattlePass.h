#pragma once
// The pass of a world: a ladder of levels that its people or its coins climb. Each level has a gift for everybody and one for who
// owns the premium track. A world derives from it, says what counts, and joins by one line beside it:
//
//     static const BattlePass::World park(GameType::LegoLand, [] () -> BattlePass& { return Context::Of<LegoLandPass>(); });
#include <vector>

#include "core/RewardItem.h"
#include "framework/AppStatic.h"
#include "models/PlayerRecordModel.h"
#include "tutorial/TutorialModel.h"

struct AquariumPassInfo;

class BattlePass : public Tracked {
public:
    enum Track { Free, Premium };
    struct Level {
        int lv;
        BigInteger target;
        RewardItem rewards[2];  // by track
    };
    struct Look {
        const char* land;                 // names its pictures: ui/strip_park, ui/pass_park
        const char *title, *details[2];   // text keys
        ePropId premium;                  // what opens the premium track, and where the shop has it
        const char* shopId;
        TutorialModel::Hint hint;         // at 1 a hand points at the first gift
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
    const std::vector<Level>& Levels() const { return levels_; }
    virtual BigInteger Progress() const = 0;  // towards the levels' targets
    virtual std::string LevelText() const;
    int PassLv() const;         // how many levels are reached
    const Level& Next() const;  // the last one when all are
    void Report() const;        // each level once in a player's life

    bool HasPremium() const;
    bool IsClaimed(const Level& level, Track track) const;
    bool CanClaim(const Level& level, Track track) const;
    bool CanClaimAny() const;
    void Claim(const Level& level, Track track);  // marks and pays it; nothing when it can't be claimed

protected:
    BattlePass(const Look& look, std::vector<Level> levels) : look(look), levels_(std::move(levels)) {}
    template <class Row>
    static std::vector<Level> LevelsOf(const std::vector<Row>& rows, BigInteger (*target)(const Row&)) {
        std::vector<Level> levels;
        for (const Row& row : rows)
            levels.push_back({row.PassLv, target(row), {RewardItem::GetRewardItem(row.FreeRewards), RewardItem::GetRewardItem(row.PaidRewards)}});
        return levels;
    }
    // The record of the level at this place; asked for anew each time, since a cloud save replaces it.
    virtual AquariumPassInfo& Record(size_t place) const = 0;

private:
    bool& Flag(const Level& level, Track track) const;
    std::vector<Level> levels_;
};
