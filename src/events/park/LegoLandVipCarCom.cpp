// The park's important guest. He waits until a lesson is over, and brings coins or dice.
#include "engine/data/Fields.h"
#include "events/shared/AquariumVipCarCom.h"
#include "models/neighbours/ITutorials.h"

class LegoLandVipCarCom : public AquariumVipCarCom {
    LISTED
protected:
    bool CanStepCDTime() const override;
    EVipType GetVipType() const override;
};
FIELDS_OF(LegoLandVipCarCom, AquariumVipCarCom)

bool LegoLandVipCarCom::CanStepCDTime() const { return !Ask<ITutorials>().IsPanelOpen(); }
EVipType LegoLandVipCarCom::GetVipType() const { return CoinsOrDice(EVipType::LegoLandCoin, EVipType::LegoLandDice); }
