#pragma once
// Builds the texts of missions from the tables, so that a change in a table also changes the texts. For example, the pattern
// "Mission_UpGrade_Machine={0} to Lv {1}" and a row about machine 1 become "Mission4=Salmon Smoker to Lv 25".
#include "Sheet.h"

// The key of the text pattern for the mission in this row.
std::string MissionPattern(const Sheet& missions, size_t row);
// One line KEY=TEXT for each mission that has a pattern but no text of its own in `texts`.
std::string MissionTexts(Step& step, const Texts& texts);
