#pragma once
// Includes the saved records of all event worlds, for the player's record; each world includes only its own. A record whose resetEvent is
// true gets its start values once. The flag is true in new records and in those of older games, which lack the field. The sailing adventure
// sets it again for its next event.
#include "data/records/AquariumInfo.h"
#include "data/records/ChristmasInfo.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/NetFishInfo.h"
#include "data/records/SailingInfo.h"
#include "data/records/TownInfo.h"
