#include "models/WharfModel.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "engine/Log.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IMissions.h"

WharfModel::WharfModel(WharfInfo& info) : WharfModel(info, DicStatic::GetWharfDataById(info.wharfId)) {}
WharfModel::WharfModel(WharfInfo& info, const WharfData* row) : info(info), data(row) {
    static const WharfData none{};
    if (data) return;
    Log::Error("there is no wharf {}", info.wharfId);
    data = &none;
}

// ---------------------------------------------------------------- prices
BigInteger WharfModel::GetUnlockCost() { return NumberUtils::ParseBigInteger(data->Price); }
BigInteger WharfModel::GetBaseLvUpCost() const { return NumberUtils::ParseBigInteger(data->SpeedPrice); }
BigInteger WharfModel::GetBaseAmountLvUpCost() const { return NumberUtils::ParseBigInteger(data->AmountPrice); }
BigInteger WharfModel::GetShipCurrentLvUpCost() const { return NumberUtils::MultiPowBigInt(GetBaseLvUpCost(), data->SpeedPriceValue, info.ShipSpeedLv - 1); }
BigInteger WharfModel::GetShipCurrentAmountLvUpCost() const {
    if (info.ShipAmountLv >= Const::SHIP_MAX_AMOUNT_LEVEL) return 1;
    return NumberUtils::ParseBigInteger(LevelTable::Entry(data->AmountPriceAll, info.ShipAmountLv - 1));
}

// ---------------------------------------------------------------- the ship
ManagerModel* WharfModel::GetManager() {
    if (!std::exchange(askedManager_, true)) _manager = FindManager();
    return _manager.Get();
}
ManagerModel* WharfModel::FindManager() { return DataStatic::player()->GetManagersByShipId(GetWharfIndex()); }
float WharfModel::GetShipSpeed() { return GetManager() ? std::max(GetManager()->GetShipSpeed(), 1.0f) : 1; }
float WharfModel::GetCurrentShipSpeed() {
    return LevelTable::Entry(data->BoatSpeed, info.ShipSpeedLv - 1) * GetShipSpeed() * DataStatic::player()->GetShipSpeedBuffBySailingCaptain();
}
float WharfModel::GetCurrentFishSpeed(int value) const { return LevelTable::Entry(data->FishSpeed, value <= 5 ? 0 : value <= 12 ? 1 : 2); }
int WharfModel::GetFishAmount() const { return LevelTable::Entry(data->FishAmount, info.ShipAmountLv - 1); }
int WharfModel::GetNextShipAppearanceJumpLv() { return LevelTable::GetNextJumpLv(data->ChangeLv, info.ShipAmountLv, Const::SHIP_MAX_AMOUNT_LEVEL); }

void WharfModel::Announce(const std::string& ship, int level) {
    EvtDispatcher::Trigger(Events::OnShipLvChange, {GetWharfId()});
    Json parameters = Json::Object();
    parameters.Set("Lv", level);
    Service<IAnalytics>().Event(FillText(Const::LVL_SHIP, ship), parameters);
}
void WharfModel::SetCurrentShipLv(int value) {
    info.ShipSpeedLv = value;
    Announce(std::to_string(GetWharfId()), value);
    if (GetGameType() == GameType::Normal) Service<IMissions>().UpdateMissionCurrentValueByType(eMissionType::UpGradeSecond, eMissionChildType::Wharf, GetWharfId(), value);
}
void WharfModel::SetCurrentShipAmountLv(int value) {
    info.ShipAmountLv = value;
    Announce(fmt::format("Amount{}", GetWharfId()), value);
    OnLoadUpgraded();
}
void WharfModel::OnLoadUpgraded() {
    Service<IMissions>().UpdateMissionCurrentValueByType(eMissionType::UpGrade, eMissionChildType::Wharf, GetWharfId(), info.ShipAmountLv);
}
void WharfModel::OnSpeedUpgrade(const BigInteger& cost) {
    if (info.ShipSpeedLv < Const::SHIP_MAX_SPEED_LEVEL) SetCurrentShipLv(info.ShipSpeedLv + 1);
    DataStatic::player()->AddCoins(GetGameType(), -cost);
}
void WharfModel::OnAmountUpgrade(const BigInteger& cost) {
    if (info.ShipAmountLv < Const::SHIP_MAX_AMOUNT_LEVEL) SetCurrentShipAmountLv(info.ShipAmountLv + 1);
    DataStatic::player()->AddCoins(GetGameType(), -cost);
}

void WharfModel::OnClickBuild() {
    info.IsUnlock = true;
    EvtDispatcher::Trigger(Events::OnWharfUnlock, {GetWharfId()});
    Service<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, GetWharfId());
    Json parameters = Json::Object();
    parameters.Set("WharfId", GetWharfId());
    parameters.Set("GameTime", DataStatic::playerRecord()->GetGameTime());
    Service<IAnalytics>().Event(FillText(Const::LVL_UNLOCK, "Wharf"), parameters);
    DataStatic::player()->AddCoins(GetGameType(), -GetUnlockCost());
}

// ---------------------------------------------------------------- panels
bool WharfModel::EnoughCost(const BigInteger& cost) { return DataStatic::player()->GetCoins(GetGameType()) >= cost; }
std::string WharfModel::GetSubTittle() { return Localized(fmt::format("WharfPanel_Build_{}", EnumName(GetGenerateSeafoodType()))); }
std::string WharfModel::GetTittle() { return FillText(Localized("Common_AssemblyLine"), Localized(std::string(EnumName(GetGenerateSeafoodType())))); }
std::string WharfModel::GetIconSprite() { return fmt::format("SeafoodIcon/seafood_0{}", data->Type); }
std::string WharfModel::GetShipPicture() const { return fmt::format("WharfAtlas/boat_{}_{}", EnumName(GetGenerateSeafoodType()), GetCurrentShipAppearanceLv() + 1); }
std::string WharfModel::GetGenerateTimes() { return NumberUtils::ToInvariantString(GetCurrentShipSpeed(), "F1"); }
std::string WharfModel::GetAmountItemDesc() {
    if (info.ShipAmountLv >= Const::SHIP_MAX_AMOUNT_LEVEL) return Localized("ShipDetailPanel_AmountMax");
    int newShip = LevelTable::GetNextJumpLv(data->ChangeLv, info.ShipAmountLv, 0);
    return newShip == 0 ? Localized("ShipDetailPanel_ChristmasAmountDesc") : FillText(Localized("ShipDetailPanel_AmountDesc"), newShip);
}
std::string WharfModel::GetSpeedItemDesc() {
    return Localized(info.ShipSpeedLv < Const::SHIP_MAX_SPEED_LEVEL ? "ShipDetailPanel_SpeedDesc" : "ShipDetailPanel_SpeedMax");
}
