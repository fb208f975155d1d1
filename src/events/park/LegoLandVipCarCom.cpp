#include "events/park/LegoLandVipCarCom.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "models/neighbours/ITutorials.h"

FIELDS_OF(LegoLandVipCarCom, AquariumVipCarCom)

bool LegoLandVipCarCom::CanStepCDTime() const { return !Ask<ITutorials>().IsPanelOpen(); }
EVipType LegoLandVipCarCom::GetVipType() const { return Random::Shared().Range(0.0f, 1.0f) > 0.75f ? EVipType::LegoLandDice : EVipType::LegoLandCoin; }
