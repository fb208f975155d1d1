#pragma once
// What missions are called. Their texts are put together from the tables, so that a changed mission never keeps an old text:
// "Mission_UpGrade_Machine={0} to Lv {1}" and a row about machine 1 give "Mission17=Salmon Smoker to Lv 25".
#include "Sheet.h"

// The key of the pattern for the mission in this row.
std::string MissionPattern(const Sheet& missions, size_t row);
// A line for each mission that `texts` has no text of its own for.
std::string MissionTexts(Step& step, const Texts& texts);
