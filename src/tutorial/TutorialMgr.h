#pragma once
// The lessons, and when each begins. The first one begins with a new player's harbour; the others as soon as he has come so far and
// nothing lies over the harbour.
#include <optional>

#include "tutorial/TutorialScript.h"

namespace TutorialMgr {
const TutorialScript* ScriptOf(TutorialType type);  // none for worlds that have no lesson yet
std::vector<const TutorialScript*> All();
bool Start(TutorialType type);        // false while another one runs
void StartVipAd();                    // in place of free coins; what lies over the harbour makes room, if it can
void CheckStarts();                   // once a second, by the harbour's main panel
std::optional<TutorialType> Due();    // what the player has come far enough for
}  // namespace TutorialMgr

// One in each file of scripts/.
namespace TutorialScripts {
extern const TutorialScript newPlayer, openMarket, market, openRestaurant, restaurant, openMap, map, order, vip, shop, wharf, collect, conveyor;
}  // namespace TutorialScripts
