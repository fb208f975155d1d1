#pragma once
// Saves the patient player's games, so that the robot can continue them: FOLDER/3 at the end of the third chapter, FOLDER/day3 on the
// evening of the third day, with its time. Each record has two lines, its name and its text.
#include <string>

namespace SavedGames {
void SetFolder(std::string folder);  // without a folder, nothing is saved
void KeepChapter();
void KeepDay(double seconds);  // seconds since the first start at 10:00; replaces the game that was saved earlier that day
}  // namespace SavedGames
