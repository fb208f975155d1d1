#pragma once
// Simulates a line of the factory whose belt is kept running: its ship brings fish, the crates ride past the machines, and each machine's
// worker takes those for which there is time. The simulation uses the same times as the components of the scene, but needs no scene.
#include <compare>
#include <map>
#include <vector>

class MachineModel;
class WharfModel;

struct LineFlow {
    struct Post {
        double cycle;  // seconds for which the machine itself works
        int crates;    // crates in a batch
        auto operator<=>(const Post&) const = default;
    };
    int fish = 0;             // fish of one trip
    double tripSeconds = 0;   // seconds from one catch to the next
    double gap = 0;           // minimum seconds between two crates from the hopper
    double slot = 0;          // seconds from one slot of the belt to the next
    double pace = 1;          // factor for the speed of workers: 2 during a speed-up
    std::vector<Post> posts;  // machines in the order in which crates pass them
    auto operator<=>(const LineFlow&) const = default;

    static LineFlow Of(WharfModel& ship);  // this ship's line with its current values; add the machines with Add()
    void Add(MachineModel& machine);

    // Cycles a minute of each machine. Interpolates between two simulations: one with the machines' cycles rounded down to whole seconds,
    // one with them rounded up. `known` keeps all results.
    using Known = std::map<LineFlow, std::vector<double>>;
    std::vector<double> CyclesPerMinute(Known& known) const;
    double Left(const std::vector<double>& cyclesPerMinute) const;  // raw crates a minute that no machine takes

private:
    static constexpr double Watched = 3900, Begin = 300;  // seconds that are simulated, and the time from which cycles count
    std::vector<double> Play() const;
    std::vector<double> Crates() const;
};
