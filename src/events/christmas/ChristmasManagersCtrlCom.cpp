#include "events/christmas/ChristmasManagersCtrlCom.h"

#include "core/Kinds.h"
#include "engine/data/Fields.h"

FIELDS_OF(ChristmasManagersCtrlCom, ManagersCtrlCom)

std::vector<ManagersCtrlCom::Group> ChristmasManagersCtrlCom::Groups() const {
    return {{}, {}, {"Order", {eManagerType::ChristmasOrderCash, eManagerType::ChristmasOrderStar, eManagerType::ChristmasOrderCd}}};
}
