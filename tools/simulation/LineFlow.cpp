#include "LineFlow.h"

#include "world/logistics/GetItemState.h"
#include "world/logistics/PutItemState.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CasesCom.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/MainConveyorBeltCom.h"

using Take = GetItemState;
using Put = PutItemState;

static constexpr double Watched = 3900, Begin = 300;  // seconds: so long it is played, and from then on it counts

// ---------------------------------------------------------------- as the scenes lay it out, in metres
static constexpr double Pace = 3, ToMachine = 1.8, ToBelt = 1.6, ToPost = 3.05;  // of a machine's worker, and his ways
static constexpr double Pitch = 1.75;                                        // from one place on the belt to the next
struct SeaWay {
    double usual, far, parking;  // fast ships go far
};
static SeaWay WayOf(int useIndex, int line) {
    static constexpr SeaWay Salmon{86, 114, 24}, Scallop{101, 129, 12}, Pier{73, 101, 11};
    return useIndex > 0 ? Pier : line == 0 ? Salmon : Scallop;
}

double LineFlow::Voyage(int useIndex, int line, double speed, bool isFast, int fish, int look) {
    constexpr double Turn = 0.4;
    SeaWay way = WayOf(useIndex, line);
    return (isFast ? way.far : way.usual) / speed + ShipCom::FishingTime(fish, look) + Turn + way.parking / (speed * ShipCom::ParkingPace) + ShipCom::BerthTime;
}

// A tap for every five seconds keeps a belt running, and gives it a short rush.
double LineFlow::Slot(double transport, bool isAutomatic) {
    constexpr double Rush = BeltEnergeSystem::ShortRush / MainConveyorBeltCom::EnergyOfTap;
    return Pitch / (SlotBelt::BaseSpeed * transport * (isAutomatic ? 1 : 0.5 * (1 + Rush)));
}

// ---------------------------------------------------------------- the round
// When the places with a crate pass the belt's beginning.
std::vector<double> LineFlow::Crates() const {
    using Hopper = FishGeneratorMachineCom;
    std::vector<double> places;
    int stock = 0, made = 0;
    double now = 0, landing = 0, last = -1;  // last: the place that was taken last
    while (now < Watched) {
        for (; landing <= now; landing += voyage)
            if (stock < Hopper::MostFish) stock = std::min(stock + fish, Hopper::MostFish);
        if (stock < 1) {
            now = landing;
            continue;
        }
        --stock;
        double enters = now;  // a crate looks for its place again and again
        while (std::floor(enters / slot) <= last) enters += CasesCom::LookAgain;
        last = std::floor(enters / slot);
        places.push_back(last * slot);
        double rest = ++made % Hopper::CratesInARow == 0 ? Hopper::Rest : 0;
        now = std::max(enters, now + rest + gap);
    }
    return places;
}

std::vector<double> LineFlow::Play() const {
    constexpr double Each = Take::TurnToCrate + WorkerBaseCom::GrabTime + Take::TurnBack;
    constexpr double Bring = Take::TurnToCrate + WorkerBaseCom::GrabTime + ToMachine / Pace + Take::TurnToMachine + Take::LetGo;
    constexpr double Away = Put::TurnToMachine + WorkerBaseCom::GrabTime + ToBelt / Pace + Put::TurnToBelt + Put::LetGo + ToPost / Pace + Put::TurnToPost;
    std::vector<double> cycles, passing = Crates(), left;
    for (const Post& post : posts) {
        double ready = 0;
        int got = 0, done = 0;
        for (double crate : passing) {
            // It can be reached while its place is the nearest one.
            if (ready > crate + slot / 2) {
                left.push_back(crate);
                continue;
            }
            double taken = std::max(ready, crate - slot / 2);
            ready = taken + Each;
            if (++got < post.crates) continue;
            got = 0;
            ready = taken + Bring + post.cycle + Away;
            done += taken >= Begin;
        }
        cycles.push_back(done * 60 / (Watched - Begin));
        passing = std::exchange(left, {});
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
    for (size_t i = 0; i < posts.size(); ++i) cycles.push_back(std::lerp(fast[i], slow[i], posts[i].cycle - std::floor(posts[i].cycle)));
    return cycles;
}
