#pragma once
// The change to the next chapter. The chapter is unlocked and saved immediately; CloudPanel then shows the transition.
#include <string>

class ChapterModel;

namespace NextChapter {
std::string IncomeFactorText(const ChapterModel& chapter);  // factor for the machines' income, such as "×142%"; empty below 100%
std::string Hint();                                         // text for players who have all stars of the current chapter
bool CanEnter();                                            // whether the player has all stars of the current chapter and can pay for the next
bool Enter();                                               // false if there is no next chapter
}  // namespace NextChapter
