#pragma once
// The result of a round of net fishing. It is scored, stored and owed to the player in the frame in which the round ends. A panel then
// shows it and pays the rewards one by one; the next start of the game pays what is still owed.
#include "data/records/NetFishInfo.h"
#include "data/records/PropInfo.h"
#include "events/netfish/NetFishingModels.h"

class NetFishRound {
public:
    explicit NetFishRound(const std::vector<NetFishRecordInfo>& fish);
    void Owe();  // books the rewards, which belong to the player from then on

    struct Mission {
        const NetFishingMissionModel* model;
        int count, score;  // how many of its fish were caught, and the score for them
    };
    std::vector<Mission> missions;  // in the order in which they are scored
    int partner = 1;                // factor for the score; above 1 with a partner
    int score = 0;                  // of all missions, multiplied by `partner`
    std::vector<PropInfo> rewards;  // one for each score that was reached; the catch's pearls are part of one of them or come last

    int NextKind() const;  // the ePropId that PayNext() will pay, or 0
    bool PayNext();        // pays all rewards of one kind, except chests; false if there was nothing to pay
    void PayRest();        // including the chests

private:
    std::vector<PropInfo> GetRewards(const std::vector<NetFishRecordInfo>& fish) const;
    std::vector<int> payments_, chests_;  // numbers in OwedRewards
};
