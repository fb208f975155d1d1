#pragma once
// The game's badge rules. Each reads the player's state, decides whether something waits for him, and lights or puts out a
// path of the badge tree. They are asked once a second and after each save, but for missions, the collection book and orders:
// whoever changes these asks. A new feature's rule stands beside its model instead: see framework/badges/BadgeRule.h.
#include "models/interfaces/IBadges.h"

class RedPointManager : public IBadges {
public:
    static RedPointManager& Inst();

    void InspectAll() override;  // but for orders and the sailing adventure
    void InspectManager();
    void InspectMission() override;
    void InspectShop();
    void InspectCollection() override;
    void InspectTown();
    void InspectTownReward();
    void InspectChristmas();
    void InspectLegoLand();
    void InspectNetFish();
    void InspectSailingAdventure();
    void InspectOrder(eRedPointType type) override;
};
