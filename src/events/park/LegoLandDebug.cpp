// Debug commands for the theme park.
#include "debug/DebugRow.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static const DebugRow rows[] = {
    {GameType::LegoLand, "AddLegoMoney", "Add", [] { DataStatic::player()->SetLegoLandMoney(100000000000000, false); }},
    {GameType::LegoLand, "AddLegoBlocks", "Add", [] { DataStatic::player()->SetLegoLandBlocks(1000000, false); }},
};
