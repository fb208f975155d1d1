#include "models/UpgradeItemHandler.h"

#include "models/Texts.h"

std::string UpgradeItemHandler::InfoTitleStr(OperationType type) {
    return type == OperationType::InCome ? Localized("MachinePanel_IncomeDesc") : type == OperationType::Speed ? Localized("MachinePanel_SpeedDesc") : "";
}
