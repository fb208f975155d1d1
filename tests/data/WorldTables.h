#pragma once
// Tables in the shape of the shipped ones, with plain numbers, and a player who has been through all of it.
#include "data/tables/DataSources.h"

struct PlayerInfo;

std::shared_ptr<DataSources> WorldTables();

// Everything is open, all belts and orders are full, and hundreds of missions are done.
void PlaySixWeeks(PlayerInfo& player);
