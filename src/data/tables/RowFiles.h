// Includes all headers with rows of tables. Add the header of a new table here.
#include "data/tables/EventRows.h"
#include "data/tables/HarbourRows.h"
#include "data/tables/TradeRows.h"
