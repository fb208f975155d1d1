#pragma once
// Converts between the numbers of wharves. From the fifth chapter on (useIndex 4), each chapter has new wharf numbers, while seafood and
// managers' positions begin again. useIndex is the chapter's id + 1.
#include "core/Kinds.h"

enum class WharfIndex : int;

constexpr int WharfShift(int useIndex) { return useIndex > 3 ? 9 * (useIndex - 3) : 0; }
constexpr WharfIndex WharfOf(SeafoodType seafood, int useIndex) { return WharfIndex(int(seafood) + WharfShift(useIndex)); }
constexpr int WharfIdOf(SeafoodType seafood, int useIndex) { return int(WharfOf(seafood, useIndex)) + 1; }
// The line's index by seafood, from 0, which managers and lists by seafood use.
constexpr int LineOf(WharfIndex wharf, int useIndex) { return int(wharf) - WharfShift(useIndex); }
