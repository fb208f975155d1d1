#include "models/RestaurantModel.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "data/tables/ImgNameConst.h"
#include "engine/Log.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IMissions.h"
#include "models/interfaces/ITutorials.h"

static constexpr int MaxInWarehouse = 50, NextLookLv = 25;

// ---------------------------------------------------------------- benches
CookingBenchModel::CookingBenchModel(CookingBenchInfo& info) : m_info(info), m_data(DicStatic::GetCantingData(info.BenchId, info.chapterId)) {
    static const CantingData none{};
    if (m_data) return;
    Log::Error("chapter {} has no cooking bench {}", info.chapterId, info.BenchId);
    m_data = &none;
}

void CookingBenchModel::SetBuildProgress(BuildProgress progress) {
    m_info.progress = progress;
    if (progress == BuildProgress::Unlock) EvtDispatcher::Trigger(Events::OnRestaurantBenchUnlock, {m_info.BenchId});
}
BigInteger CookingBenchModel::GetUnlockCost() { return NumberUtils::ParseBigInteger(m_data->UnlockCost); }
void CookingBenchModel::SetBeachLv(int value) {
    m_info.BenchLv = value;
    Service<IMissions>().UpdateMissionCurrentValueByType(eMissionType::UpGrade, eMissionChildType::RestaurantUpgrade, -1, value);
}

static int ClampLevel(int lv, int most) { return std::clamp(lv, 1, std::max(most, 1)); }
BigInteger CookingBenchModel::GetIncome(int lv) const {
    BigInteger income(m_data->Income + m_data->IncomeValue * ClampLevel(lv, m_data->IncomeMaxLv));
    income = NumberUtils::MultiFloat(income, DataStatic::player()->GetRestaurantPrice(m_info.BenchId - 1));
    return NumberUtils::MultiFloat(income, DataStatic::player()->GetTownBuff(TownBuffType::RestaurantCoinBuff, 1));
}
BigInteger CookingBenchModel::GetIncomeLvUpCost(int lv) const {
    return NumberUtils::MultiPowBigInt(NumberUtils::ParseBigInteger(m_data->IncomeCost), m_data->IncomeCostValue, ClampLevel(lv, m_data->IncomeMaxLv));
}
BigInteger CookingBenchModel::GetEfficiencyUpCost(int lv) const {
    return NumberUtils::MultiPowBigInt(NumberUtils::ParseBigInteger(m_data->EfficiencyCost), m_data->EfficiencyCostValue, ClampLevel(lv, m_data->EfficiencyMaxLv));
}
float CookingBenchModel::GetProcessTime(int lv) const { return LevelTable::Entry(m_data->ProcessTime, ClampLevel(lv, m_data->EfficiencyMaxLv) - 1); }
BigInteger CookingBenchModel::GetCurrentEvolCost() const { return NumberUtils::ParseBigInteger(m_data->EnvolvePoint); }

void CookingBenchModel::AddBenchFish(SeafoodType type) {
    m_currentType = type;
    m_benchFood += PortionsOfAFish;
}
int CookingBenchModel::GetAddSushiCount() const { return DataStatic::player()->GetRestaurantCapacity(m_info.BenchId - 1); }
void CookingBenchModel::AddCuttingSushi() {
    --m_benchFood;
    m_cuttingBoardFood += GetAddSushiCount();
}

std::string CookingBenchModel::GetTitleName() { return fmt::format("{} {:02}", Localized("MachinePanel_Cooking_Title"), m_info.BenchId); }
std::string CookingBenchModel::GetDescText() { return Localized("MachinePanel_Cooking_SpeedDesc"); }
std::string CookingBenchModel::IncomeDesc() { return StringUtils::GetNumStr(GetCurrentIncome()); }
ManagerModel* CookingBenchModel::GetManager() { return DataStatic::player()->GetManagerAt(eManagerType::RestaurantChef, m_info.BenchId - 1); }
std::string CookingBenchModel::IconStr(OperationType type) {
    return type == OperationType::InCome ? "ManagerTC/skill_coin_up03" : type == OperationType::Speed ? "ManagerTC/ic_data_speed" : "";
}
std::string CookingBenchModel::InfoDesStr(OperationType type) {
    if (type == OperationType::Speed) return Localized(IsSpeedLvMax() ? "MachinePanel_Cooking_SpeedMax" : "MachinePanel_Cooking_SpeedDesc");
    if (type != OperationType::InCome) return "";
    if (IsIncomeLvMax()) return Localized("MachinePanel_Cooking_IncomeMax");
    return Localized("MachinePanel_Cooking_Income") + (OpenNextShowIcon(type) ? "\n" + Localized("MachinePanel_Cooking_Increase") : "");
}
std::string CookingBenchModel::ButtonInfoStr(OperationType type) {
    if (type == OperationType::InCome) return StringUtils::GetNumStr(GetCurrentIncomeLvUpCost());
    return type == OperationType::Speed ? StringUtils::GetNumStr(GetCurrentEfficiencyUpCost()) : "";
}
bool CookingBenchModel::OpenNextShowIcon(OperationType type) { return type == OperationType::InCome && m_info.BenchLv < NextLookLv; }
std::string CookingBenchModel::GetNextShowIcon() { return ImgNameConst::RestaurantCommonProduct; }

// ---------------------------------------------------------------- restaurant
RestaurantModel::RestaurantModel(RestaurantInfo& info) : m_info(info) {
    info.CheckBenchCount();
    info.UpdateHouse();
    info.CheckHouse();
    for (CookingBenchInfo& bench : info.BenchesInfo) m_cookingBenchModels.push_back(std::make_unique<CookingBenchModel>(bench));
    for (MarketRoomInfo& house : info.rooms) roomModels.push_back(std::make_unique<MarketRoomModel>(house));
    CheckUnlock();
    if (Service<ITutorials>().HasFinishResantTutorial()) return;
    ClearWarehouse();
    info.restaurantOutCases.clear();
    info.factoryOutCases.clear();
}

void RestaurantModel::CheckUnlock() {
    for (const auto& bench : m_cookingBenchModels)
        if (bench->IsHandlerUnlock()) lv = std::max(lv, bench->Id());
}
CookingBenchModel* RestaurantModel::GetBenchModel(int id) const {
    for (const auto& bench : m_cookingBenchModels)
        if (bench->Id() == id) return bench.get();
    Log::Error("Cooking Bench Model Not Found, id{}", id);
    return nullptr;
}
BigInteger RestaurantModel::GetIncomePerMin() const {
    BigInteger all;
    for (const auto& bench : m_cookingBenchModels) all += NumberUtils::MultiFloat(bench->GetCurrentIncome(), 60 / bench->GetCurrentProcessTime());
    return all;
}

void RestaurantModel::SetBuildProgress(BuildProgress progress) {
    m_info.buildProgress = progress;
    EvtDispatcher::Trigger(Events::OnRestaurantBuildStateChange, {progress});
}
std::string RestaurantModel::GetTittleText() { return Localized("Restaurant_Tittle"); }
static BuildTime BuiltAt(RestaurantInfo& info) { return {info.buildTimeStr, info.buildTimeUtc}; }
float RestaurantModel::GetUnlockTimeSceonds() { return float(Const::UnlockRastaurantTime); }
float RestaurantModel::GetMaxUnlockTime() { return BuiltAt(m_info).SecondsLeft(m_info.buildProgress, GetUnlockTimeSceonds()); }
void RestaurantModel::SetUnlockTime(DateTime time) { BuiltAt(m_info).Set(time); }
DateTime RestaurantModel::GetUnlockTime() { return BuiltAt(m_info).End(); }

void RestaurantModel::ClearWarehouse() {
    std::fill(m_info.WarehouseFood.begin(), m_info.WarehouseFood.end(), 0);
    for (const auto& bench : m_cookingBenchModels) bench->Clear();
}
int RestaurantModel::GetStock(SeafoodType type) const {
    return size_t(type) < m_info.WarehouseFood.size() ? m_info.WarehouseFood[size_t(type)] : 0;
}
bool RestaurantModel::GetRandomSeafood(SeafoodType& res) const {
    res = SeafoodType::Salmon;
    std::vector<SeafoodType> kinds;
    for (size_t kind = 0; kind < m_info.WarehouseFood.size(); ++kind)
        if (m_info.WarehouseFood[kind] > 0) kinds.push_back(SeafoodType(kind));
    if (kinds.empty()) return false;
    res = ExpansionMethod::GetRandomElement(kinds);
    return true;
}
void RestaurantModel::RemoveSeafood(SeafoodType type) {
    if (GetStock(type) > 0) --m_info.WarehouseFood[size_t(type)];
}
void RestaurantModel::AddToWarehouse(std::vector<RestaurantCasesInfo> casesInfos) {
    for (const RestaurantCasesInfo& cases : casesInfos) AddToWarehouse(cases);
}
void RestaurantModel::AddToWarehouse(RestaurantCasesInfo casesInfos) {
    if (size_t(casesInfos.type) < m_info.WarehouseFood.size()) {
        int& stock = m_info.WarehouseFood[size_t(casesInfos.type)];
        stock = std::clamp(stock + casesInfos.count, 0, MaxInWarehouse);
    }
    auto& pile = m_info.restaurantOutCases;
    auto same = std::find_if(pile.begin(), pile.end(), [&](const auto& cases) { return cases.type == casesInfos.type && cases.count == casesInfos.count; });
    if (same != pile.end()) pile.erase(same);
}
void RestaurantModel::AddBoxToRastaurantOutside(int count) {
    auto& piles = m_info.factoryOutCases;
    auto end = piles.begin() + std::clamp(count, 0, int(piles.size()));
    m_info.restaurantOutCases.insert(m_info.restaurantOutCases.end(), std::reverse_iterator(end), std::reverse_iterator(piles.begin()));
    piles.erase(piles.begin(), end);
}
