#pragma once
// Includes the saved records of all event worlds, for code that handles all of them. A world itself includes only its own record. When the player's
// record is loaded, event records whose resetEvent is true get their start values. The flag is true in new records, and in saved games that lack it.
#include "data/records/AquariumInfo.h"
#include "data/records/ChristmasInfo.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/NetFishInfo.h"
#include "data/records/SailingInfo.h"
#include "data/records/TownInfo.h"
