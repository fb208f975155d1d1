#pragma once
// What a round has brought: scored, stored and owed to the player in the frame in which it ends. A panel shows it afterwards and hands
// the rewards out one by one; whatever it doesn't get to is paid at the next start.
#include "data/records/NetFishInfo.h"
#include "data/records/PropInfo.h"
#include "events/netfish/NetFishingModels.h"

class NetFishRound {
public:
    explicit NetFishRound(const std::vector<NetFishRecordInfo>& fish);
    void Owe();                     // from now on the rewards are the player's

    struct Mission {
        const NetFishingMissionModel* model;
        int count, score;  // how many of its fish, and what they earned
    };
    std::vector<Mission> missions;  // in the order in which they count
    int partner = 1;                // a partner multiplies the score by this
    int score = 0;                  // of all missions, times that
    std::vector<PropInfo> rewards;  // one for each that the score earned, then the pearls of the catch

    int NextKind() const;           // that is paid next, 0: none
    bool PayNext();                 // of equal kinds all at once; chests wait. False when there is nothing more
    void PayRest();                 // the chests, too

private:
    std::vector<PropInfo> GetRewards(const std::vector<NetFishRecordInfo>& fish) const;
    std::vector<int> payments_, chests_;  // what is owed, by its numbers
};
