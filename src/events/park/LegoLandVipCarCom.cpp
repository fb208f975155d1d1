// The park's VIP, who brings coins or dice. Tutorials stop the countdown to the next VIP.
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
