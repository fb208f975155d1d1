#pragma once
// What a line of the factory makes while somebody keeps its belt running: fish come by the shipload and ride past the machines,
// and each machine's worker takes what he has time for. It is the scene's own round, from the scene's own times, without the scene.
#include <compare>
#include <map>
#include <vector>

class MachineModel;
class WharfModel;

struct LineFlow {
    struct Post {
        double cycle;  // seconds that the machine itself works
        int crates;    // a batch
        auto operator<=>(const Post&) const = default;
    };
    int fish = 0;       // a voyage
    double voyage = 0;  // seconds from one landing to the next
    double gap = 0;     // seconds that the hopper takes for a crate, at least
    double slot = 0;    // seconds until the next place on the belt comes by
    double pace = 1;    // of those who walk: 2 with a speed-up
    std::vector<Post> posts;  // in the order in which fish pass them
    auto operator<=>(const LineFlow&) const = default;

    static LineFlow Of(WharfModel& ship);  // with this ship and its belt, as they are now, and no machine yet
    void Add(MachineModel& machine);

    // Of each machine. It plays an hour with whole seconds and reads what lies between two of them off the line between; what it
    // has played it knows.
    using Known = std::map<LineFlow, std::vector<double>>;
    std::vector<double> CyclesPerMinute(Known& known) const;
    double Left(const std::vector<double>& cyclesPerMinute) const;  // raw crates a minute that no machine takes

private:
    static constexpr double Watched = 3900, Begin = 300;  // seconds: so long it is played, and from then on it counts
    std::vector<double> Play() const;
    std::vector<double> Crates() const;
};
