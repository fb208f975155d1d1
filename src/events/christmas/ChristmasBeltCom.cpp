// A main belt of the Christmas village. It always runs; a tap doubles its speed for a second.
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/MainConveyorBeltCom.h"

class ChristmasBeltCom : public MainConveyorBeltCom {
    REFLECTED
public:
    void OnClick() override;
    void UpdateBeltBuff() override;

protected:
    WharfModel* Model() const override;
    bool Moves() override { return true; }

private:
    double rushEnds_ = 0;
};
FIELDS_OF(ChristmasBeltCom, MainConveyorBeltCom)

WharfModel* ChristmasBeltCom::Model() const { return DataStatic::player()->GetChristmasWharfById(BeltId()); }

void ChristmasBeltCom::UpdateBeltBuff() {
    constexpr float Usual = 1.2f;
    bool isRushing = Clock::Now() < rushEnds_;
    SetSpeedBuff(isRushing ? 2 * Usual : Usual);
    if (wharf_) wharf_->UpdateBeltMeshBuff(SpeedBuff(), isRushing);
}

void ChristmasBeltCom::OnClick() {
    WharfModel* wharf = Model();
    if (!wharf || !wharf->IsUnlock()) return;
    rushEnds_ = Clock::Now() + 1;
    UpdateBeltBuff();
    if (wharf_) wharf_->OnClickBeltButton();
}
