// The park's important guest. He waits until a tutorial is over, and brings coins or dice.
#include "engine/data/Fields.h"
#include "events/shared/AquariumVipCarCom.h"
#include "models/interfaces/ITutorials.h"

class LegoLandVipCarCom : public AquariumVipCarCom {
    REFLECTED
protected:
    bool CanStepCDTime() const override;
    EVipType GetVipType() const override;
};
FIELDS_OF(LegoLandVipCarCom, AquariumVipCarCom)

bool LegoLandVipCarCom::CanStepCDTime() const { return !Service<ITutorials>().IsPanelOpen(); }
EVipType LegoLandVipCarCom::GetVipType() const { return CoinsOrDice(EVipType::LegoLandCoin, EVipType::LegoLandDice); }
