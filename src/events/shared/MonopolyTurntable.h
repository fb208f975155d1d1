#pragma once
// The segments of the star turntable on the boards of event worlds: the value and the weight of each.
#include <array>

#include "core/ExpansionMethod.h"

namespace MonopolyTurntable {
constexpr std::array TurntableValueMap{50, 15, 20, 10, 30, 5, 25, 10};
inline const std::vector<std::pair<int, float>> TurntableValueProbability{{0, 10.0f}, {1, 10.0f}, {2, 20.0f}, {3, 5.0f}, {4, 29.0f}, {5, 1.0f}, {6, 20.0f}, {7, 5.0f}};
inline int Draw() { return ExpansionMethod::GetRandomElement(TurntableValueProbability); }
}  // namespace MonopolyTurntable
