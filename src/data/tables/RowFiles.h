// The headers that hold the tables' rows. A new table has one of its own, and a line here.
#include "data/tables/EventRows.h"
#include "data/tables/HarbourRows.h"
#include "data/tables/TradeRows.h"
