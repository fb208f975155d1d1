#pragma once
// Rewards that the player has won but not received yet: those that arrive while a world is being left, a star's chests until the player
// takes them, and others that a panel or an animation shows first. They are saved with the player's progress, so that none is lost when
// the game ends before it is paid.
#include "data/records/PropInfo.h"

namespace OwedRewards {
// `chapter` is the id of the chapter in which the reward was earned. Returns the reward's number.
int Add(const PropInfo& prop, bool needShow, int chapter);
const PropInfo* Find(int number);  // null if the reward was paid
void Pay();                        // pays all rewards once; those whose payment fails stay owed
// Pays the rewards with needShow = false. The others wait until the player can see them.
void PayUnseen();
// Pays only this reward. Does nothing if it was paid already.
void Pay(int number);
}  // namespace OwedRewards
