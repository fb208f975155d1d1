// The sailing adventure's rows in the debug panel, available in every world.
#include "debug/DebugRow.h"
#include "events/sailing/SailingAdventureSystem.h"

static const DebugRow rows[] = {
    {21, "Add SailingCoin", "Add", [] { SailingAdventureSystem::Inst().SetEventPoints(10000, true); }},
    {22, "Reset SailingEvent", "Reset", [] { SailingAdventureSystem::Inst().ResetEvent(); }},
};
