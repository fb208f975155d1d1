#pragma once
// A new player's records and the tables, without a scene, for simulations with the game's own models. The records stay in memory.
#include "data/records/SaveManager.h"
#include "engine/Context.h"

struct DataSources;

class BareGame {
public:
    BareGame(std::shared_ptr<const DataSources> tables, uint64_t seed);
    ~BareGame();

private:
    Context context_;
    GameSaveManager saves_{nullptr, {}};
};

// When a player opens the game and how long they stay, in seconds; `at` counts from the first start.
struct Visit {
    double at, seconds;
};
std::vector<Visit> UsualDays(int days);        // the first day begins with a long session; later days have four visits of eight minutes
std::vector<Visit> ThreeVisitsADay(int days);  // visits of ten minutes, for the worlds outside the harbour
