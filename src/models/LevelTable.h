#pragma once
// Values that depend on a level: an ascending list of levels and a list of values. A shorter list of values repeats its last.
#include <algorithm>
#include <span>

namespace LevelTable {
using Levels = std::span<const int>;

// The first level above this one.
inline int GetNextJumpLv(Levels levels, int lv, int fallback) {
    auto next = std::find_if(levels.begin(), levels.end(), [&](int level) { return level > lv; });
    return next == levels.end() ? fallback : *next;
}
// The place of the last level that is reached, counted from 1; 0 when none is.
inline int Place(Levels levels, int lv) {
    auto reached = std::find_if(levels.rbegin(), levels.rend(), [&](int level) { return level <= lv; });
    return int(levels.rend() - reached);
}
// That level itself; 0 when none is.
inline int GetCurrentJumpLv(Levels levels, int lv) {
    int place = Place(levels, lv);
    return place == 0 ? 0 : levels[size_t(place - 1)];
}
template <class Values>
auto GetCurrentJumpValue(Levels levels, const Values& values, int lv, typename Values::value_type fallback) {
    if (levels.empty() || values.empty() || lv < levels.front()) return fallback;
    auto reached = std::count_if(levels.begin() + 1, levels.end(), [&](int level) { return level <= lv; });
    return values[std::min(size_t(reached), values.size() - 1)];
}
// The entry of a list with one for each level; past its end the last one, before its beginning the first.
template <class Values>
auto Entry(const Values& values, int index) {
    using Value = typename Values::value_type;
    return values.empty() ? Value() : values[size_t(std::clamp(index, 0, int(values.size()) - 1))];
}
inline bool Holds(Levels levels, int lv) { return std::find(levels.begin(), levels.end(), lv) != levels.end(); }
}  // namespace LevelTable
