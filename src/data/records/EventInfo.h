#pragma once
// What is stored of all event worlds, for the player's record; each world includes its own alone. A record whose resetEvent is set
// goes back to its start once: new ones carry it, and so do those that an older game has written without it.
#include "data/records/AquariumInfo.h"
#include "data/records/ChristmasInfo.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/NetFishInfo.h"
#include "data/records/SailingInfo.h"
#include "data/records/TownInfo.h"
