#pragma once
// The game's badge rules. Each reads the player's state, decides whether something waits for him, and lights or puts out a
// path of the badge tree. They are asked once a second; whoever changes what a rule reads can run it at once. A new
// feature's rule stands beside its model instead: see framework/badges/BadgeRule.h.
#include "models/neighbours/IBadges.h"

class RedPointManager : public IBadges {
public:
    static RedPointManager& Inst();

    void InspectAll() override;  // but for orders and the sailing adventure
    void InspectManager() override;
    void InspectMission() override;
    void InspectShop() override;
    void InspectCollection() override;
    void InspectTown() override;
    void InspectTownReward() override;
    void InspectChristmas() override;
    void InspectLegoLand() override;
    void InspectNetFish() override;
    void InspectSailingAdventure() override;
    void InspectOrder(eRedPointType type) override;
};
