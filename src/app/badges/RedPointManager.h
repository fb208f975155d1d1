#pragma once
// The game's badge rules. Each rule reads the player's state, decides whether something waits for the player, and sets or clears a path of
// the badge tree. They run once a second and after each save, except those for missions, the recipe book and orders: call these after each
// change. Put the rule of a new feature beside its model instead, see framework/badges/BadgeRule.h.
#include "models/interfaces/IBadges.h"

class RedPointManager : public IBadges {
public:
    static RedPointManager& Inst();

    void InspectAll() override;  // runs all functions below except InspectSailingAdventure() and InspectOrder()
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
