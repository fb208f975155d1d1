#include "BareGame.h"

#include "Durations.h"

#include "data/tables/DicStatic.h"
#include "engine/Engine.h"
#include "engine/numbers/Random.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"

BareGame::BareGame(std::shared_ptr<const DataSources> tables, uint64_t seed) {
    Random::Shared().Seed(seed);
    DicStatic::Init(std::move(tables));
    Mgr::Managers().saveMgr = &saves_;
    saves_.Init();
    DataStatic::Init();
    Engine::Step(0.1);  // ends the buffs of 0 seconds that every player starts with
    Mgr::Managers().saveMgr = nullptr;
}
BareGame::~BareGame() { Mgr::Managers() = {}; }

// The hours count from the first start, at ten in the morning.
std::vector<Visit> UsualDays(int days) {
    std::vector<Visit> visits{{0, 90 * Minute}, {5 * Hour, 30 * Minute}, {9 * Hour, 20 * Minute}, {12 * Hour, 20 * Minute}};
    for (int day = 1; day < days; ++day)
        for (double hour : {-2.0, 2.5, 7.5, 12.0}) visits.push_back({day * Day + hour * Hour, 8 * Minute});
    return visits;
}
std::vector<Visit> ThreeVisitsADay(int days) {
    std::vector<Visit> visits;
    for (int day = 0; day < days; ++day)
        for (double hour : {0.0, 5.0, 10.0}) visits.push_back({day * Day + hour * Hour, 10 * Minute});
    return visits;
}
