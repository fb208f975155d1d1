#pragma once
// How wharves are counted. From the fourth chapter on their numbers run on, while seafood and the managers' posts begin anew.
#include "core/Kinds.h"

enum class WharfIndex : int;

constexpr int WharfShift(int useIndex) { return useIndex > 3 ? 9 * (useIndex - 3) : 0; }
constexpr WharfIndex WharfOf(SeafoodType seafood, int useIndex) { return WharfIndex(int(seafood) + WharfShift(useIndex)); }
constexpr int WharfIdOf(SeafoodType seafood, int useIndex) { return int(WharfOf(seafood, useIndex)) + 1; }
// The wharf's place among all lines, from 0: what tables by seafood are read with.
constexpr int LineOf(WharfIndex wharf, int useIndex) { return int(wharf) - WharfShift(useIndex); }
