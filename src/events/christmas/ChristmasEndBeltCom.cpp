#include "events/christmas/ChristmasEndBeltCom.h"

#include "data/tables/Const.h"
#include "engine/data/Fields.h"

FIELDS_OF(ChristmasEndBeltCom, EndConveyorBelt)

float ChristmasEndBeltCom::PlaceOf(int line) const { return Const::ChristmasEndBelt_in_Pos.at(size_t(line - SeafoodCount)); }
