#pragma once
// Starts tutorials. The first one starts in a new player's harbour. After it, those with an isDue condition start as soon as the player is
// in their world, the condition is true, no panel covers the world and the camera isn't showing the player something.
#include "tutorial/TutorialScript.h"

namespace TutorialMgr {
const TutorialScript* ScriptOf(TutorialName name);  // null if there is none
bool Start(TutorialName name);                      // returns false if it can't start, for example while another one runs
// Starts the VIP's tutorial, which new players get instead of an offer of free coins. Closes the panels above the harbour first; does
// nothing if the top one must stay open, for example during a purchase.
void StartVipAd();
void CheckStarts();  // called once a second by the main screen of each world
// The first unfinished tutorial of the current world whose condition is true; null for none.
const TutorialScript* Due();
}  // namespace TutorialMgr
