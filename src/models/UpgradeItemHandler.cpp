#include "models/UpgradeItemHandler.h"

#include "models/ManagerModel.h"
#include "models/Texts.h"

std::string UpgradeItemHandler::InfoTitleStr(OperationType type) {
    return type == OperationType::InCome ? Localized("MachinePanel_IncomeDesc") : type == OperationType::Speed ? Localized("MachinePanel_SpeedDesc") : "";
}

bool UpgradeItemHandler::IsManagerLevelTooLow() {
    if (IsIncomeLvMax() || GetCurrentIncomeLv() + 1 != GetNextIncomeJumpLv()) return false;
    ManagerModel* manager = GetManager();
    return manager && manager->GetLv() < GetNextNeedManagerLv();
}
