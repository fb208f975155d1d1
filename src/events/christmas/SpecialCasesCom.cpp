#include "events/christmas/SpecialCasesCom.h"

#include "core/NumberUtils.h"
#include "engine/data/Fields.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(SpecialCasesCom, CasesCom)

BigInteger SpecialCasesCom::GetCasePrice() { return NumberUtils::MultiFloat(DataStatic::player()->GetAllChristmasMachineIncomePerMin(), 0.025f); }
