#pragma once
// Rewards that the player has earned or bought but not received yet, for example because a world is being left or a panel shows them first.
// They are saved with the player's progress, so that none is lost when the game ends before it is paid.
#include "data/records/PropInfo.h"

namespace OwedRewards {
// The harbour's coins are paid to the chapter with the id `chapter`. Returns the reward's number.
int Add(const PropInfo& prop, bool needShow, int chapter);
const PropInfo* Find(int number);  // null if the reward was paid
// Pays all rewards once. Those whose payment fails stay owed. During a change of world, all stay owed. While a loading screen covers the
// new world, those with `needShow` do: the screen calls this function again when it closes.
void Pay();
// Pays only this reward. Does nothing if it was paid already.
void Pay(int number);
}  // namespace OwedRewards
