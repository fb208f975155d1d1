#pragma once
// The current chapter's missions, simulated from their table. Their progress is read from the models, or counted with Count(). Rewards are
// paid as in the game.
#include "SimulatedFactory.h"

#include "data/tables/TradeRows.h"

class Missions {
public:
    Missions();  // takes the missions of the current chapter

    // Claims finished missions and returns their number.
    int Claim();
    // The cheapest open mission that coins or gems can advance. `all` receives the price of all such missions.
    std::optional<Offer> Goal(SimulatedFactory& factory, double& all);
    int Gems(SimulatedFactory& factory) const;  // gems that open missions still cost
    void Count(eMissionType type, eMissionChildType child, int object);

private:
    struct Mission {
        const MissionData* row;
        int target, counted = 0;
        bool isClaimed = false;
    };
    bool IsShown(const Mission& mission) const;
    int Value(const Mission& mission) const;
    std::optional<Offer> FindOffer(const Mission& mission, SimulatedFactory& factory) const;

    PlayerModel& player_;
    std::vector<Mission> missions_;
};
