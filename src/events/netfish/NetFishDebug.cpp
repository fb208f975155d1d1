// Net fishing's rows in the debug panel.
#include "debug/DebugRow.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static const DebugRow rows[] = {
    {GameType::NetFish, "AddNetFishPearl", "Add", [] { Player().SetNetFishPearl(Player().GetNetFishPearl() + 1000000, false); }},
    {GameType::NetFish, "AddNetFishTicket", "Add", [] { Player().SetNetFishTicket(Player().GetNetFishTicket() + 100, false); }},
};
