// The belt of the Christmas village that carries finished products to the warehouse. Its speed is fixed, and all its crates are covered.
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "world/production/EndConveyorBelt.h"

class ChristmasEndBeltCom : public EndConveyorBelt {
    REFLECTED
protected:
    void UpdateBeltSpeed() override { SetSpeedBuff(1.2f); }
    bool IsCovered(SeafoodType, ProcessType) const override { return true; }
    float PositionOf(int line) const override;
    bool IsBesideMainBelts() const override { return false; }
};
FIELDS_OF(ChristmasEndBeltCom, EndConveyorBelt)

float ChristmasEndBeltCom::PositionOf(int line) const { return Const::ChristmasEndBelt_in_Pos.at(size_t(line - SeafoodCount)); }
