#include "events/park/LegoLandVipCarCom.h"

#include "engine/data/Fields.h"
#include "models/neighbours/ITutorials.h"

FIELDS_OF(LegoLandVipCarCom, AquariumVipCarCom)

bool LegoLandVipCarCom::CanStepCDTime() const { return !Ask<ITutorials>().IsPanelOpen(); }
EVipType LegoLandVipCarCom::GetVipType() const { return CoinsOrDice(EVipType::LegoLandCoin, EVipType::LegoLandDice); }
