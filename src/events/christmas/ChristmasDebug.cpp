// Debug commands for the Christmas village.
#include "debug/DebugRow.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static const DebugRow rows[] = {
    {GameType::Christmas, "Add ChristmasMoney", "Add", [] { Player().SetChristmasMoney(100000000000000, false); }},
    {GameType::Christmas, "Add ChristmasLottery", "Add", [] { Player().SetChristmasVoucher(Player().GetChristmasVoucher() + 10, false); }},
};
