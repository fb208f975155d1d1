#include "models/UpgradeItemHandler.h"

#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

std::string UpgradeItemHandler::InfoTitleStr(OperationType type) {
    return type == OperationType::InCome ? Localized("MachinePanel_IncomeDesc") : type == OperationType::Speed ? Localized("MachinePanel_SpeedDesc") : "";
}

// Increases the level first, because the payment updates the panel. `coins` is a copy, because the new level can update the panel, too.
void UpgradeItemHandler::BuyLevel(OperationType type, BigInteger coins) {
    PlayerModel& player = *DataStatic::player();
    bool isSpeed = type == OperationType::Speed;
    int gems = GetNextEvolDiamond();
    if (isSpeed) SetSpeedLv(GetCurrentSpeedLv() + 1);
    else SetIncomeLv(GetCurrentIncomeLv() + 1);
    if (isSpeed && SpeedCurrentLevelIsJump()) player.SetGem(player.GetGem() - gems);
    else player.AddCoins(AppStatic().GameType, -coins);
}

bool UpgradeItemHandler::IsManagerLevelTooLow() {
    if (IsIncomeLvMax() || GetCurrentIncomeLv() + 1 != GetNextIncomeJumpLv()) return false;
    ManagerModel* manager = GetManager();
    return manager && manager->GetLv() < GetNextNeedManagerLv();
}
