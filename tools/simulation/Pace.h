#pragma once
// How the game should feel, as bounds on what the patient player's diary says.
#include "Diary.h"

struct Measure {
    std::string name;    // the stretch, or the shape
    std::string found;   // what the diary says
    std::string wanted;  // the bound in words
    bool holds;
};
std::vector<Measure> MeasurePace(const Diary& diary);
std::vector<Measure> MeasureLastHarbour(const Diary& diary);  // of who stays on there
