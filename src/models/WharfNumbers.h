#pragma once
// Converts between a wharf's index, its id and its seafood. The first four chapters share the wharves 1 to 9; each later chapter has nine
// new ones, while seafood and managers' positions begin again. `useIndex` is the chapter's id + 1.
#include "core/Kinds.h"

enum class WharfIndex : int;

constexpr int WharfShift(int useIndex) { return useIndex > 3 ? 9 * (useIndex - 3) : 0; }
constexpr WharfIndex WharfOf(SeafoodType seafood, int useIndex) { return WharfIndex(int(seafood) + WharfShift(useIndex)); }
constexpr int WharfIdOf(SeafoodType seafood, int useIndex) { return int(WharfOf(seafood, useIndex)) + 1; }
// Index of the wharf's line in its chapter, from 0: the number of its SeafoodType.
constexpr int LineOf(WharfIndex wharf, int useIndex) { return int(wharf) - WharfShift(useIndex); }
