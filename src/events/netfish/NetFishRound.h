#pragma once
// The result of a round of net fishing. It is scored, stored and owed to the player in the frame in which the round ends. A panel then
// shows it and pays the rewards one kind after another; the next start of the game pays what is still owed.
#include "data/records/NetFishInfo.h"
#include "data/records/PropInfo.h"
#include "events/netfish/NetFishingModels.h"

class NetFishRound {
public:
    explicit NetFishRound(const std::vector<NetFishRecordInfo>& fish);
    void SaveAsOwed();  // saves the rewards as owed; from then on they belong to the player

    struct Mission {
        const NetFishingMissionModel* model;
        int count, score;  // how many of the mission's fish were caught, and the mission's score
    };
    std::vector<Mission> missions;  // in the order in which they are scored
    int partner = 1;                // factor for the score; above 1 if the player has bought the partner
    int score = 0;                  // sum of all missions' scores, multiplied by `partner`
    // One reward for each target score that the player has reached. The caught pearls are added to the fifth reward. If there are fewer
    // than five rewards, the pearls become an extra reward at the end.
    std::vector<PropInfo> rewards;

    int NextKind() const;  // the ePropId that PayNext() will pay, or 0
    bool PayNext();        // pays all rewards of one kind, except chests; false if there was nothing to pay
    void PayRest();        // pays all rewards that are left, including the chests

private:
    std::vector<PropInfo> GetRewards(const std::vector<NetFishRecordInfo>& fish) const;
    std::vector<int> payments_, chests_;  // numbers that OwedRewards::Add() returned for the rewards
};
