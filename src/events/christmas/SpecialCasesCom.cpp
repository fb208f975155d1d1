#include "events/christmas/SpecialCasesCom.h"

#include "core/NumberUtils.h"
#include "engine/data/Fields.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(SpecialCasesCom, CasesCom)

// The stocking begins at the belt's end and goes on in its direction.
bool SpecialCasesCom::RideIn(AfterCB after) {
    constexpr Vector3 Way{-0.95f, 0, -2.85f};
    Tweens::Move(Object(), Way, 1.5f).SetRelative().SetEase(Ease::Linear).OnComplete(std::move(after));
    return true;
}

BigInteger SpecialCasesCom::GetCasePrice() { return NumberUtils::MultiFloat(DataStatic::player()->GetAllChristmasMachineIncomePerMin(), 0.025f); }
