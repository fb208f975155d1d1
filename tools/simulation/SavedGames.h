#pragma once
// Games as the patient player leaves them, for the robot to go on with: FOLDER/3 at the end of the third chapter, FOLDER/day3 on the
// evening of the third day, with its time. Each record has two lines, its name and its text.
#include <string>

namespace SavedGames {
void SetFolder(std::string folder);  // without one nothing is kept
void KeepChapter();
void KeepDay(double seconds);        // since his first start, at ten in the morning; the last of a day stays
}  // namespace SavedGames
