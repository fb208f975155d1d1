#pragma once
// The change to the next chapter. It is unlocked and saved immediately; CloudPanel then shows the transition.
#include <string>

class ChapterModel;

namespace NextChapter {
std::string PlusOf(const ChapterModel& chapter);  // the chapter's income bonus, such as "×150%"
std::string Hint();                               // what players with all stars of this chapter can do next
bool Enter();                                     // false if there is no next chapter
}  // namespace NextChapter
