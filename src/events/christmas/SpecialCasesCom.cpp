// A crate of the Christmas village. All crates have the same price, a share of the village's income, and finished ones of every step go to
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

// Moves the crate into the stocking, which begins at the end of the belt and continues in its direction.
bool SpecialCasesCom::RideIn(AfterCB after) {
    constexpr Vector3 Way{-0.95f, 0, -2.85f};
    Tweens::Move(Object(), Way, 1.5f).SetRelative().SetEase(Ease::Linear).OnComplete(std::move(after));
    return true;
}

BigInteger SpecialCasesCom::GetCasePrice() { return NumberUtils::MultiFloat(DataStatic::player()->GetAllChristmasMachineIncomePerMin(), 0.025f); }
