#pragma once
// Looks up values that depend on a level: `levels` is an ascending list of levels, and `values` has a value for each of them. If there are
// fewer values than levels, the last value applies to the rest.
#include <algorithm>
#include <span>

namespace LevelTable {
using Levels = std::span<const int>;

// The first level above lv; `fallback` if there is none.
inline int GetNextJumpLv(Levels levels, int lv, int fallback) {
    auto next = std::find_if(levels.begin(), levels.end(), [&](int level) { return level > lv; });
    return next == levels.end() ? fallback : *next;
}
// Number of levels in the list that lv has reached.
inline int CountReached(Levels levels, int lv) {
    auto reached = std::find_if(levels.rbegin(), levels.rend(), [&](int level) { return level <= lv; });
    return int(levels.rend() - reached);
}
// The last level that lv has reached; 0 if there is none.
inline int GetCurrentJumpLv(Levels levels, int lv) {
    int place = CountReached(levels, lv);
    return place == 0 ? 0 : levels[size_t(place - 1)];
}
// The value at the index. An index after the end gives the last value, a negative one the first.
template <class Values>
auto Entry(const Values& values, int index) {
    using Value = typename Values::value_type;
    return values.empty() ? Value() : values[size_t(std::clamp(index, 0, int(values.size()) - 1))];
}
template <class Values>
auto GetCurrentJumpValue(Levels levels, const Values& values, int lv, typename Values::value_type fallback) {
    int place = CountReached(levels, lv);
    return place == 0 || values.empty() ? fallback : Entry(values, place - 1);
}
inline bool Holds(Levels levels, int lv) { return std::find(levels.begin(), levels.end(), lv) != levels.end(); }
}  // namespace LevelTable
