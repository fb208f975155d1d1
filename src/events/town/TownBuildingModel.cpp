#include "events/town/TownBuildingModel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/TownInfo.h"
#include "data/tables/Const.h"
#include "data/tables/EventRows.h"
#include "engine/text/FillText.h"
#include "events/town/TownModel.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "shop/WorldOffers.h"

TownBuildingInfo& TownBuildingModel::Info() const { return town_.BuildingInfo(row_.Id); }

int TownBuildingModel::Id() const { return row_.Id; }
const std::string& TownBuildingModel::Name() const { return row_.Name; }
std::string TownBuildingModel::NameDes() const { return Localized(fmt::format("TownBuildings_Name_{}", Id())); }
std::string TownBuildingModel::DetailDes() const { return Localized(fmt::format("TownBuildings_DetailDes_{}", Id())); }
TownBuildingModel::BuildingType TownBuildingModel::BuildType() const { return BuildingType(row_.Type); }
ManagerModel* TownBuildingModel::Manager() const {
    for (ManagerModel* manager : Player().GetManagersByType(eManagerType::Town))
        if (manager->GetPositionId() == Id()) return manager;
    return nullptr;
}

// ---------------------------------------------------------------- income
int TownBuildingModel::GetIncome() const {
    float plus = Player().GetTownBuildingIncomePlus(Id());
    return int(std::ceil(plus * float(row_.Income) * float(WorldOffers::GetTownBusinessBuff()) * float(WorldOffers::GetRevenueBuff(GameType::Town))));
}
float TownBuildingModel::Duration() const { return float(std::max(row_.IncomeDuration, 1)); }
float TownBuildingModel::CurrentTimePercent() const { return Math::Clamp01(Info().operationTime / Duration()); }
bool TownBuildingModel::IsAutoReward() const { return Player().GetTownBuildingIncomeAutoCollect(Id()); }

// If the manager collects automatically, all full cycles count, and the running one continues. Otherwise, only one cycle counts, and the
// next one begins when the player collects it.
int TownBuildingModel::GetCurrentIncome(bool isReward) {
    TownBuildingInfo& info = Info();
    bool isAuto = IsAutoReward();
    int cycles = isAuto ? info.rewardTimes + FullCycles(info.operationTime) : std::min(FullCycles(info.operationTime), 1);
    if (!isReward || (!isAuto && cycles == 0)) return cycles * GetIncome();
    info.operationTime = isAuto ? std::fmod(info.operationTime, Duration()) : 0;
    info.rewardTimes = 0;
    onRewardTimesChanged();
    return cycles * GetIncome();
}

int TownBuildingModel::GetCurrentIncome(int spanTime) {
    int cycles = FullCycles(Info().operationTime + float(spanTime));
    return GetIncome() * (IsAutoReward() ? Info().rewardTimes + cycles : std::min(cycles, 1));
}

void TownBuildingModel::StepTimer(float deltaTime) {
    TownBuildingInfo& info = Info();
    if (info.lv < 1) return;
    bool isAnnounced = info.operationTime >= Duration();
    info.operationTime += deltaTime;
    if (info.operationTime < Duration()) return;
    if (IsAutoReward()) {
        info.operationTime = 0;
        ++info.rewardTimes;
        onRewardTimesChanged();
    } else if (!isAnnounced) {
        onRewardTimesChanged();
    }
}

int TownBuildingModel::StepOfflineTime(float offlineTime) {
    if (!IsUnlock()) return 0;
    Info().operationTime += offlineTime;
    return GetCurrentIncome(true);
}

int TownBuildingModel::GetOfflineMaxReward(float second) const {
    if (!IsUnlock()) return 0;
    return GetIncome() * (IsAutoReward() ? Info().rewardTimes + FullCycles(second) : 1);
}

// ---------------------------------------------------------------- levels
int TownBuildingModel::Lv() const { return Info().lv; }
int TownBuildingModel::MaxLv() const { return row_.MaxLv; }
bool TownBuildingModel::IsEvolveLv() const { return LevelTable::Holds(row_.EvolveLv, Lv()); }
int TownBuildingModel::Piece() const { return Info().piece; }
void TownBuildingModel::SetPiece(int pieces) {
    Info().piece = pieces;
    onPieceChanged();
}

int TownBuildingModel::GetCurrentPopulationIndex() const {
    if (Lv() < 1 || Lv() > MaxLv()) return -1;
    return int(std::ranges::lower_bound(row_.EvolveLv, Lv()) - row_.EvolveLv.begin());
}
int TownBuildingModel::PopulationOf(int index) const { return index >= 0 && index < int(row_.PopulationGet.size()) ? row_.PopulationGet[size_t(index)] : 0; }
int TownBuildingModel::GetCurrentPopulation() const { return PopulationOf(GetCurrentPopulationIndex()); }
int TownBuildingModel::GetNextPopulation() const { return PopulationOf(GetCurrentPopulationIndex() + 1); }

BigInteger TownBuildingModel::GetBaseUpgradeCost() const { return NumberUtils::ParseBigInteger(row_.UpgradeCost); }
BigInteger TownBuildingModel::GetCurrentLvUpCost() const {
    if (!NeedsPieces()) return NumberUtils::MultiPowBigInt(GetBaseUpgradeCost(), row_.UpgradeCostValue, Lv());
    size_t step = size_t(GetCurrentPopulationIndex() + 1);
    return step < row_.EvolveCost.size() ? row_.EvolveCost[step] : 0;
}

bool TownBuildingModel::HasPlace() const { return town_.IsHaveFreeType(BuildType()); }
bool TownBuildingModel::CanUnlock() { return (NeedsPieces() ? BigInteger(Piece()) : Player().GetConstructionPoints()) >= GetCurrentLvUpCost(); }
bool TownBuildingModel::CanUpgrade() { return !IsMaxLv() && HasPlace() && CanUnlock(); }

void TownBuildingModel::OnClickBuild() {
    if (!CanUpgrade()) return;
    BigInteger cost = GetCurrentLvUpCost();
    if (IsUnlock()) PlayUpgradeSound(IsEvolveLv());
    else PlayBuilt();  // before SetLevel(), because the sound depends on the old level
    if (NeedsPieces()) SetPiece(Piece() - cost.ToInt());
    else Player().SetConstructionPoints(Player().GetConstructionPoints() - cost, false);
    SetLevel(Lv() + 1);
    Player().Save();
}

void TownBuildingModel::SetLevel(int lv) {
    if (lv < 0 || lv == Lv() || IsMaxLv()) return;
    if (IsEvolveLv()) onStarChanged();
    Info().lv = lv;
    if (IsEvolveLv() || lv == 1) {
        if (lv == 1) Player().CheckAchiByAchiType(AchievementType::TownBuilding);
        Service<IAnalytics>().LevelReached(FillText(Const::Town_UpgradeBuilding, Id()), lv);
    }
    onLevelChanged();
}

std::string TownBuildingModel::GetCostStr() { return fmt::format(" {}/{}", Piece(), StringUtils::GetNumStr(GetCurrentLvUpCost())); }
std::string TownBuildingModel::GetMachineIcon() { return fmt::format("TownAtlas/house_0{}", Id()); }

// ---------------------------------------------------------------- bonus for the harbour
TownBuffType TownBuildingModel::BuffType() const { return TownBuffType(row_.SkillType); }
const std::vector<int>& TownBuildingModel::SkillTarget() const { return row_.SkillTarget; }
float TownBuildingModel::GetBuffValue(int lv) const { return row_.SkillNum + row_.SkillValue * float(lv); }
bool TownBuildingModel::CanBuff(int id) const { return std::ranges::count(row_.SkillTarget, id) > 0; }
float TownBuildingModel::GetBuff(int id) const {
    if (IsUnlock() && CanBuff(id)) return GetCurrentBuffValue();
    return BuffType() == TownBuffType::MachineUpgradeDiscount ? 0 : 1;
}
std::string TownBuildingModel::BuffText(float value) const {
    return fmt::format("{:.2f}", value * (BuffType() == TownBuffType::MachineUpgradeDiscount ? 100 : 1));
}
