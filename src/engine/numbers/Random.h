#pragma once
// The game's random numbers. The same seed gives the same numbers on every machine, so a test or simulation can play the same hour twice.
// This also needs the same order of calls. Write several numbers for one constructor in braces, as in Vector3{Range(0, 5), 0, Range(0, 5)}:
// in parentheses, their order depends on the compiler.
#include "engine/Math.h"

#include <cstdint>

class Random {
public:
    explicit Random(uint64_t seed = 1) : _state(seed) {}

    // The generator that the game uses. In normal play, its seed comes from the clock; tests and tools use fixed seeds.
    static Random& Shared();

    void Seed(uint64_t seed) { _state = seed; }

    // From `min` to `max` - 1. If that leaves at most one value, it returns `min` and leaves the generator as it is.
    int Range(int min, int max);
    // Includes both bounds.
    float Range(float min, float max);
    // A random point within 1 of the origin.
    Vector2 InsideUnitCircle();

    // A random element of a list, which must not be empty.
    template <class List>
    auto& Choice(List& list) {
        return list[size_t(Range(0, int(list.size())))];
    }

private:
    uint64_t Next();
    // Evenly distributed from 0 to `limit` - 1.
    uint64_t Below(uint64_t limit);

    uint64_t _state;
};
