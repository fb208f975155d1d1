#pragma once
// The chapter's missions, played from their table: one is done when the models reach its target, and its reward is paid the
// way the game pays it.
#include "SimulatedFactory.h"

#include "data/tables/TradeRows.h"

class Missions {
public:
    Missions();  // of the chapter that is played

    // Pays what is done; says how many.
    int Claim();
    // The cheapest open mission that coins or gems bring nearer, and what all of them cost together.
    std::optional<Offer> Goal(SimulatedFactory& factory, double& all);
    int Gems(SimulatedFactory& factory) const;  // that open missions still cost
    void Count(eMissionType type, eMissionChildType child, int object);

private:
    struct Task {
        const MissionData* row;
        int target, counted = 0;
        bool isClaimed = false;
    };
    bool IsShown(const Task& task) const;
    int Value(const Task& task) const;
    std::optional<Offer> FindOffer(const Task& task, SimulatedFactory& factory) const;

    PlayerModel& player_;
    std::vector<Task> tasks_;
};
