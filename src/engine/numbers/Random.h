#pragma once
// The engine's one source of chance. The same seed gives the same draws on every machine, so a test or a
// simulation can play the same hour twice. The order of draws is part of the game's rules. So where several are drawn for one
// call they stand in braces, as in Vector3{Range(0, 5), 0, Range(0, 5)}: compilers go through parentheses in either direction.
#include "engine/Math.h"

#include <cstdint>

class Random {
public:
    explicit Random(uint64_t seed = 1) : _state(seed) {}

    // The generator that the game draws from. The window seeds it from the clock, tests and tools with a fixed number.
    static Random& Shared();

    void Seed(uint64_t seed) { _state = seed; }

    // From min up to, but without, max. A single possible value draws nothing.
    int Range(int min, int max);
    // Both bounds included.
    float Range(float min, float max);
    // A point in the disc of radius 1.
    Vector2 InsideUnitCircle();

    // One element of a list that isn't empty.
    template <class List>
    auto& Choice(List& list) {
        return list[size_t(Range(0, int(list.size())))];
    }

private:
    uint64_t Next();
    // Evenly spread from 0 up to, but without, the limit.
    uint64_t Below(uint64_t limit);

    uint64_t _state;
};
