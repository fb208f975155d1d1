#pragma once
// The step into the next harbour: it is opened and stored at once, and the clouds show it.
#include <string>

class ChapterModel;

namespace NextChapter {
std::string PlusOf(const ChapterModel& chapter);  // "×150%": how much more it earns
std::string Hint();                               // what there is to do for who has all stars of this one
bool Enter();                                     // false when there is none
}  // namespace NextChapter
