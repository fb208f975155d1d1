#pragma once
// What the player was given and hasn't received yet: rewards that arrive while a world is being left, and a star's chests until he
// takes them. It is stored with his progress, so that nothing of it is lost when the game ends before.
#include "data/records/PropInfo.h"

namespace OwedRewards {
int Add(const PropInfo& prop, bool needShow, int chapter);  // the chapter in which it was earned; gives its number
const PropInfo* Find(int number);                              // none: he has got it
void Pay();  // all of it, once; what can't be paid now stays owed
void PayUnseen();      // what he isn't shown; the rest waits until he can see it
void Pay(int number);  // this one alone, for who hands out several in turn; nothing if it was paid meanwhile
}  // namespace OwedRewards
