#include "world/production/LineFlow.h"

#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/WharfNumbers.h"
#include "world/logistics/GetItemState.h"
#include "world/logistics/PutItemState.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CasesCom.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/MainConveyorBeltCom.h"

// ---------------------------------------------------------------- distances in the scenes, in metres
// WorkerPace: metres a second; the others: distances that a machine's worker walks.
static constexpr double WorkerPace = 3, ToMachine = 1.8, ToBelt = 1.6, ToPost = 3.05;

struct SeaRoutes {
    double usual, far, parking;  // lengths of the ship's usual route, longer route and parking route
};
static SeaRoutes RoutesOf(int useIndex, int line) {
    static constexpr SeaRoutes Salmon{86, 114, 24}, Scallop{101, 129, 12}, Pier{73, 101, 11};
    return useIndex > 0 ? Pier : line == 0 ? Salmon : Scallop;
}

// Seconds from one catch to the next, rounded to quarters, so that ships with almost the same speed share a simulation.
static double TripSeconds(WharfModel& ship) {
    constexpr double Turn = 0.4;
    constexpr int VillageLook = 2;
    PlayerModel& player = *DataStatic::player();
    bool isVillage = ship.GetGameType() == GameType::Christmas;
    int useIndex = isVillage ? 1 : player.GetCurrentChapterUseIndex();
    SeaRoutes way = RoutesOf(useIndex, LineOf(ship.GetWharfIndex(), useIndex));
    double speed = double(ship.GetCurrentShipSpeed() * player.GetAnimSpeed());
    double seconds = (ship.GetCurrentShipLv() >= ShipCom::FarSpeedLv ? way.far : way.usual) / speed + Turn + way.parking / (speed * ShipCom::ParkingPace);
    seconds += ShipCom::FishingTime(ship.GetFishAmount(), isVillage ? VillageLook : ship.GetCurrentShipAppearanceLv() + 1) + ShipCom::BerthTime;
    return std::round(seconds * 4) / 4;
}

// A tap every five seconds keeps a belt running, and each tap gives it a short rush. Apart from the rush, belts that run by taps are half
// as fast as automatic ones; during a speed-up, both are equally fast. Belts of the Christmas village are automatic.
static double SlotTime(WharfModel& ship) {
    constexpr double Pitch = 1.75, Rush = BeltEnergeSystem::ShortRush / MainConveyorBeltCom::EnergyOfTap, VillageTransport = 1.2;
    PlayerModel& player = *DataStatic::player();
    bool isVillage = ship.GetGameType() == GameType::Christmas;
    double transport = isVillage ? VillageTransport : double(player.GetTransSpeedByManager());
    double taps = isVillage || player.GetSellConveyorIsAuto(ship.GetWharfIndex()) ? 1 : (player.HasAccBuff() ? 1 : 0.5) * (1 + Rush);
    return Pitch / (SlotBelt::BaseSpeed * transport * taps);
}

LineFlow LineFlow::Of(WharfModel& ship) {
    int fish = ship.GetFishAmount();
    double pace = double(Player().GetAnimSpeed());
    return {.fish = fish, .tripSeconds = TripSeconds(ship), .gap = double(ship.GetCurrentFishSpeed(fish)) / pace, .slot = SlotTime(ship), .pace = pace, .posts = {}};
}
void LineFlow::Add(MachineModel& machine) { posts.push_back({double(machine.GetCurrentSpeed()), machine.GetNeedFishCount()}); }

// ---------------------------------------------------------------- simulation
using Take = GetItemState;
using Put = PutItemState;
using Hopper = FishGeneratorMachineCom;

// Times at which slots with a crate pass the beginning of the belt.
std::vector<double> LineFlow::Crates() const {
    std::vector<double> places;
    int stock = 0, made = 0;
    double now = 0, landing = 0, last = -1;  // last: number of the last slot that was taken
    while (now < Watched) {
        for (; landing <= now; landing += tripSeconds)
            if (stock < Hopper::MaxFish) stock = std::min(stock + fish, Hopper::MaxFish);
        if (stock < 1) {
            now = landing;
            continue;
        }
        --stock;
        double enters = now;  // time of entry: the crate tries again until a slot is free
        while (std::floor(enters / slot) <= last) enters += CasesCom::RetryDelay;
        last = std::floor(enters / slot);
        places.push_back(last * slot);
        double rest = ++made % Hopper::CratesInARow == 0 ? Hopper::PauseSeconds : 0;
        now = std::max(enters, now + rest + gap);
    }
    return places;
}

// Numbers from 0 to 1 that are evenly spread but don't repeat periodically.
static double Uneven(int round) {
    constexpr double GoldenRatio = 0.6180339887;
    return std::fmod(round * GoldenRatio, 1);
}

std::vector<double> LineFlow::Play() const {
    const double walk = WorkerPace * pace;
    constexpr double Each = Take::TurnToCrate + WorkerBaseCom::GrabTime + Take::TurnBack;
    const double Bring = Take::TurnToCrate + WorkerBaseCom::GrabTime + ToMachine / walk + Take::TurnToMachine + Take::ReleaseTime;
    const double Away = Put::TurnToMachine + WorkerBaseCom::GrabTime + ToBelt / walk + Put::TurnToBelt + Put::ReleaseTime + ToPost / walk + Put::TurnToPost;
    constexpr double Drift = 1.6;  // longest extra pause between cycles in seconds; prevents synchronisation with the crates
    std::vector<double> cycles, passing = Crates(), left;
    cycles.reserve(posts.size());
    left.reserve(passing.size());
    for (const Post& post : posts) {
        double ready = 0;
        int got = 0, done = 0, rounds = 0;
        for (double crate : passing) {
            // The worker can reach a crate while its slot is the nearest one to the worker.
            if (ready > crate + slot / 2) {
                left.push_back(crate);
                continue;
            }
            double taken = std::max(ready, crate - slot / 2);
            ready = taken + Each;
            if (++got < post.crates) continue;
            got = 0;
            ready = taken + Bring + post.cycle + Away + Drift * Uneven(++rounds) / pace;
            done += taken >= Begin;
        }
        cycles.push_back(done * 60 / (Watched - Begin));
        passing.swap(left);
        left.clear();
    }
    return cycles;
}

std::vector<double> LineFlow::CyclesPerMinute(Known& known) const {
    auto look = [&](auto round) -> const std::vector<double>& {
        LineFlow whole = *this;
        for (Post& post : whole.posts) post.cycle = round(post.cycle);
        auto [found, isNew] = known.try_emplace(whole);
        if (isNew) found->second = whole.Play();
        return found->second;
    };
    const std::vector<double>&slow = look([](double cycle) { return std::floor(cycle) + 1; }), &fast = look([](double cycle) { return std::floor(cycle); });
    std::vector<double> cycles;
    cycles.reserve(posts.size());
    for (size_t i = 0; i < posts.size(); ++i) cycles.push_back(std::lerp(fast[i], slow[i], posts[i].cycle - std::floor(posts[i].cycle)));
    return cycles;
}

double LineFlow::Left(const std::vector<double>& cyclesPerMinute) const {
    constexpr double Rest = double(Hopper::PauseSeconds) / Hopper::CratesInARow;
    double left = std::min(fish * 60 / tripSeconds, 60 / (std::max(gap, slot) + Rest));
    for (size_t i = 0; i < posts.size(); ++i) left -= cyclesPerMinute[i] * posts[i].crates;
    return left;
}
