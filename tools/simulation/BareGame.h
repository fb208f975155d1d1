#pragma once
// A new player's records and the tables, without a scene: all models work on them, and nothing is kept.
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

// When somebody opens the game, and how long he stays: seconds since his first start.
struct Visit {
    double at, seconds;
};
std::vector<Visit> UsualDays(int days);      // the first begins with a long session; later ones bring four visits of eight minutes
std::vector<Visit> ThreeVisitsADay(int days);  // of ten minutes, as events are measured
