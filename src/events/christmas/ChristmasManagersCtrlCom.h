#pragma once
// The village's three order managers, who walk around between warehouse and truck.
#include "world/logistics/ManagersCtrlCom.h"

class ChristmasManagersCtrlCom : public ManagersCtrlCom {
    REFLECTED
protected:
    std::vector<Group> Groups() const override;
};
