#pragma once
// What a line of the factory makes while somebody keeps its belt running: fish come by the shipload and ride past the machines,
// and each machine's worker takes what he has time for. It is the scene's own round, from the scene's own times, without the scene.
#include <compare>
#include <map>
#include <vector>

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
    std::vector<Post> posts;  // in the order in which fish pass them
    auto operator<=>(const LineFlow&) const = default;

    // A line, as it lies in its chapter's scene, with a ship of this speed and look.
    static double Voyage(int useIndex, int line, double speed, bool isFast, int fish, int look);
    static double Slot(double transport, bool isAutomatic);

    // Of each machine. It plays an hour with whole seconds and reads what lies between two of them off the line between; what it
    // has played it knows.
    using Known = std::map<LineFlow, std::vector<double>>;
    std::vector<double> CyclesPerMinute(Known& known) const;

private:
    std::vector<double> Play() const;
    std::vector<double> Crates() const;
};
