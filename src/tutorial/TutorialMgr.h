#pragma once
// Begins tutorials. The first one comes with a new player's harbour; each other one as soon as the player stands in its world, has come so
// far, and nothing lies over that world.
#include "tutorial/TutorialScript.h"

namespace TutorialMgr {
const TutorialScript* ScriptOf(TutorialName name);  // or none
bool Start(TutorialName name);  // false while another one runs
void StartVipAd();              // in place of free coins; what lies over the harbour makes room, if it can
void CheckStarts();             // once a second, by the screen of the world in which he is
const TutorialScript* Due();    // what the player has come far enough for
}  // namespace TutorialMgr
