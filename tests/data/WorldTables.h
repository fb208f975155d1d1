#pragma once
// Tables like the game's own, but with simple numbers, and a player who has played for weeks.
#include "data/tables/DataSources.h"

struct PlayerInfo;

std::shared_ptr<DataSources> WorldTables();

// Unlocks all chapters, machines and wharves, fills belts and orders, upgrades all managers, and finishes hundreds of missions.
void PlaySixWeeks(PlayerInfo& player);
