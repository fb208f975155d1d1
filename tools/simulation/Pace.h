#pragma once
// How the game should feel, as limits for the patient player's diary.
#include "Diary.h"

struct Measure {
    std::string name;    // the period or property that is measured
    std::string found;   // the measured value, in words
    std::string wanted;  // the limit in words
    bool holds;
};
std::vector<Measure> MeasurePace(const Diary& diary);
std::vector<Measure> MeasureLastHarbour(const Diary& diary);  // for players who stay in the last chapter
