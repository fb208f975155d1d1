#pragma once
// What the wheel of stars brings on the boards of the event worlds: each slot's value, and how likely it is.
#include <array>

#include "core/ExpansionMethod.h"

namespace MonopolyTurntable {
constexpr std::array Values{50, 15, 20, 10, 30, 5, 25, 10};
inline int Draw() {
    static const std::vector<std::pair<int, float>> slots{{0, 10.0f}, {1, 10.0f}, {2, 20.0f}, {3, 5.0f}, {4, 29.0f}, {5, 1.0f}, {6, 20.0f}, {7, 5.0f}};
    return ExpansionMethod::GetRandomElement(slots);
}
}  // namespace MonopolyTurntable
