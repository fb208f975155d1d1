#include "events/netfish/NetFishingIncreaseSaveModel.h"

#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IAnalytics.h"

int& NetFishingIncreaseSaveModel::Level() const {
    switch (GetUpgradeType()) {
        case UpgradeType::TimeLimit: return Data->timeLevel;
        case UpgradeType::FishGenerateSpeed: return Data->fishGenerateLv;
        case UpgradeType::FishingSpeed: return Data->fishingSpeedLv;
        case UpgradeType::PearlValue: break;
    }
    return Data->pearlValueLv;
}

int NetFishingIncreaseSaveModel::GetPrice() const { return int(Player().GetNetFishPearlCost() * float(_upgradeModel.GetCost(GetLv()))); }
bool NetFishingIncreaseSaveModel::CanUpgrade() const { return GetLv() < GetMaxLv() && Player().GetNetFishPearl() >= GetPrice(); }

void NetFishingIncreaseSaveModel::SetLv(int level) {
    static constexpr int LevleUpEventList[] = {5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 100};
    Level() = level;
    if (LevelTable::Holds(LevleUpEventList, level)) {
        Json parameters = Json::Object();
        parameters.Set("level", fmt::format("level_{}", level));
        Service<IAnalytics>().Event(FillText(Const::NetFish_Upgrade, int(GetUpgradeType()) + 1), parameters);
    }
    OnLevelUp();
}
