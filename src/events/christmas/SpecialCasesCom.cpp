// A crate of the Christmas village. All of them cost the same, a share of what the village earns, and whatever is finished goes into
// its warehouse.
#include "core/NumberUtils.h"
#include "engine/data/Fields.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/CasesCom.h"

class SpecialCasesCom : public CasesCom {
    REFLECTED
public:
    BigInteger GetCasePrice() override;

protected:
    void Init() override { UpdateTap(); }
    bool IsStored() const override { return true; }
    bool RideIn(AfterCB after) override;
    void OnStored() override {}
    float BoxHeight(int box) const override { return 0.465f * float(box); }
    void OnMachineSpeedEvol(const EventArgs&) override {}
    void OnOpened() override {}
};
FIELDS_OF(SpecialCasesCom, CasesCom)

// The stocking begins at the belt's end and goes on in its direction.
bool SpecialCasesCom::RideIn(AfterCB after) {
    constexpr Vector3 Way{-0.95f, 0, -2.85f};
    Tweens::Move(Object(), Way, 1.5f).SetRelative().SetEase(Ease::Linear).OnComplete(std::move(after));
    return true;
}

BigInteger SpecialCasesCom::GetCasePrice() { return NumberUtils::MultiFloat(DataStatic::player()->GetAllChristmasMachineIncomePerMin(), 0.025f); }
