#include "models/PlayerRecordModel.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/SeafoodActionCaller.h"
#include "core/TimeUtils.h"
#include "data/records/SaveManager.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/DeviceDate.h"
#include "models/LevelTable.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IDeviceServices.h"
#include "models/interfaces/IShop.h"

// Analytics gets an event at these numbers of finished orders and of jewel merges.
static constexpr std::array EventsPointList{1, 5, 10, 20, 30, 50};
static constexpr std::array GEM_COMBINE_EVENTS{1, 5, 10, 20, 30, 40, 50, 100, 150, 200, 250, 300};

std::unique_ptr<PlayerRecordModel> PlayerRecordModel::GetPlayerRecord(std::shared_ptr<PlayerRecordInfo> pinfo) {
    return std::unique_ptr<PlayerRecordModel>(new PlayerRecordModel(std::move(pinfo)));
}

PlayerRecordModel::PlayerRecordModel(std::shared_ptr<PlayerRecordInfo> pinfo) : info(std::move(pinfo)) {
    std::istringstream entries(info->iapTimes);  // product ids, each with its number of purchases: "a_2,b_1,"
    for (std::string entry; std::getline(entries, entry, ',');)
        if (size_t at = entry.find('_'); at != std::string::npos) IapTimes(entry.substr(0, at)) = std::atoi(entry.c_str() + at + 1);
    SeafoodActionCaller::Instance().OnMachineIncomeUpgrade.Add({this, &PlayerRecordModel::RecordUpgradeMachine});
    SeafoodActionCaller::Instance().OnMachineSpeedUpgrade.Add({this, &PlayerRecordModel::RecordUpgradeMachine});
}

void PlayerRecordModel::Save() {
    if (Mgr::saveMgr()) Mgr::saveMgr()->Save(*info);
}

void PlayerRecordModel::SetLastAppVersionCode(int code) {
    info->preAppVersionCode = std::exchange(info->lastAppVersionCode, code);
    Save();
}

// ---------------------------------------------------------------- dates
static int64_t WholeDaysSince(const std::string& date) {
    return int64_t(TimeUtils::GetTimeSub(TimeUtils::GetDateTime(), TimeUtils::GetDateTime(date)) / 86400);
}

DateTime PlayerRecordModel::GetInstallGameDate() const { return TimeUtils::GetDateTime(info->installGameDate); }
int PlayerRecordModel::GetInstallDays() const { return int(WholeDaysSince(info->installGameDate)); }
DateTime PlayerRecordModel::GetMissionDate() const { return TimeUtils::GetDateTime(info->missionDate).Date(); }

// Converts a saved local time to UTC; empty if the text isn't a date.
static std::optional<DateTime> Moment(const std::string& date, int zone) {
    auto local = DateTime::Parse(date);
    return local ? std::optional(local->AddSeconds(-60.0 * zone)) : std::nullopt;
}
void PlayerRecordModel::Stamp(std::string& date, int& zone, int waiting) {
    date = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddSeconds(-60.0 * waiting));
    zone = LeaveTimeZones::CurrentZone();
}
void PlayerRecordModel::Leave(std::string& date, int& zone, int waiting) {
    Stamp(date, zone, waiting);
    Save();
}
// If the player left while the device's date was wrong, the real length of the absence is unknown. It counts as one day.
double PlayerRecordModel::SecondsSince(const std::string& date, int zone) {
    constexpr double Day = 86400;
    DateTime now = Clock::UtcNow(), left = Moment(date, zone).value_or(now);
    return DeviceDate::IsWrong(Clock::ToLocal(left)) ? Day : std::max(now.SecondsSince(left), 0.0);
}
int PlayerRecordModel::MinutesSince(const std::string& date, int zone) { return int(std::min(SecondsSince(date, zone) / 60, 2e9)); }
int PlayerRecordModel::EventMinutes(std::string& date, int& zone) {
    if (date.empty()) Stamp(date, zone, 0);
    return MinutesSince(date, zone);
}

bool PlayerRecordModel::IsEarlierDay(const DateTime& day) { return day.Date() < TimeUtils::GetDateTime().Date() || DeviceDate::IsWrong(day); }
bool PlayerRecordModel::CanSignup() const {
    return info->lastSignupDate.empty() || IsEarlierDay(TimeUtils::GetDateTime(info->lastSignupDate));
}
bool PlayerRecordModel::Signup() {
    if (!CanSignup()) return false;
    info->lastSignupDate = info->missionDate = TimeUtils::GetDateTimeStr();
    ++info->signupDays;
    info->watchADToday_every = info->openChestToday = info->upgradeMachineToday = 0;
    return true;
}

// ---------------------------------------------------------------- counters
void PlayerRecordModel::CountToday(int& count, std::string& last) {
    DateTime now = TimeUtils::GetDateTime();
    bool isToday = last.empty() || TimeUtils::GetDateTime(last).Date() == now.Date();
    count = isToday ? count + 1 : 1;
    last = TimeUtils::GetDateTimeStr(now);
}
void PlayerRecordModel::RecordUpgradeMachine(int, int) {
    CountToday(info->upgradeMachineToday, info->lastUpgradeMachineTime);
    if (PlayerModel* player = DataStatic::player()) player->CheckAchiByAchiType(AchievementType::UpGrade);
}
void PlayerRecordModel::RecordWatchRewardAD() {
    ++info->rewardVideoWatchedNum;
    // The count starts again only if the last video was at least two days ago.
    info->watchVideoNumToday = WholeDaysSince(info->lastWatchADTime) > 1 ? 1 : info->watchVideoNumToday + 1;
    DebugLog(" info.watchVideoNumToday = {}", info->watchVideoNumToday);
    if (info->watchVideoNumToday <= 15 && info->watchVideoNumToday % 5 == 0)
        Service<IAnalytics>().EventOfDay(FillText(Const::RV_D, GetInstallDays(), info->watchVideoNumToday));
    info->lastWatchADTime = TimeUtils::GetDateTimeStr();
    Save();
}
void PlayerRecordModel::CheckIsSetInterAdLimitTime() {
    if (std::exchange(info->isSetInterAdLimitTime, true)) return;
    SetInterAdLimitTime(AppStatic().InterstitialAdLimitCount);
}
void PlayerRecordModel::SetSellFoodNum(int addNum) {
    if (addNum <= 0) return;
    info->selledFoodNum += addNum;
    if (PlayerModel* player = DataStatic::player()) player->CheckAchiByAchiType(AchievementType::ConsumeProduct);
}
void PlayerRecordModel::SetOrderFinishedNum(int n) {
    info->orderFinishedNum = n;
    if (PlayerModel* player = DataStatic::player()) player->CheckAchiByAchiType(AchievementType::CompleteOrder);
    if (LevelTable::Holds(EventsPointList, n)) Service<IAnalytics>().EventOfDay(FillText(Const::ORDER_FINISH, n));
}
void PlayerRecordModel::GemCombine() {
    int times = ++info->gemCombineTimes;
    if (LevelTable::Holds(GEM_COMBINE_EVENTS, times))
        Service<IAnalytics>().EventOfDay(fmt::format("LVL_MergeGem_Times_{}", times));
}
void PlayerRecordModel::GemMaxLevel(int type) {
    if (type <= info->gemMaxLevel) return;
    info->gemMaxLevel = type;
    Service<IAnalytics>().EventOfDay(fmt::format("LVL_MergeGem_MaxLv_{}", type));
    info->lastGemLevelUpTime = TimeUtils::GetDateTimeStr();
    Save();
}

// ---------------------------------------------------------------- purchases
int& PlayerRecordModel::IapTimes(const std::string& key) {
    auto known = std::find_if(_iapTimes.begin(), _iapTimes.end(), [&](const auto& bought) { return bought.first == key; });
    return known == _iapTimes.end() ? _iapTimes.emplace_back(key, 0).second : known->second;
}
void PlayerRecordModel::AddIapTimes(const std::string& key) {
    if (key == "-1") return;
    IShop& shop = Service<IShop>();
    // For each discounted offer, the number of the offer that follows its purchase.
    const int next[] = {shop.HasNoad() ? 2 : 1, 2, 3, shop.HasOfflineManager() ? 0 : 4, 0};
    int offer = shop.DiscountedType();
    if (offer >= 0 && offer < 5 && shop.IsDiscountedProduct(key)) {
        AppStatic().isBuyDiscounted = true;
        shop.ChangeDiscountedType(next[offer], true);
    }
    ++IapTimes(key);
    info->iapTimes.clear();
    for (const auto& [id, times] : _iapTimes) info->iapTimes += fmt::format("{}_{},", id, times);
    Save();
}
void PlayerRecordModel::AddTotalPayUsd(float value) {
    info->totalPayUSD += value;
    Save();
}
void PlayerRecordModel::SetTotalPayUsd(float value) {
    if (!NumberUtils::Equal(info->totalPayUSD, 0.0f)) return;
    info->totalPayUSD = value;
    DebugLog("<color=#FF34FD>SetTotalPayUsd {}</color>", value);
    Save();
}

// ---------------------------------------------------------------- ids, tokens, lists
const std::string& PlayerRecordModel::GetADID() {
    if (info->adid.empty()) info->adid = Service<IDeviceServices>().AdId();
    return info->adid;
}
const std::string& PlayerRecordModel::GetDCID() {
    if (info->dcid.empty()) info->dcid = Service<IDeviceServices>().DeviceId();
    return info->dcid;
}
void PlayerRecordModel::SetFUID(const std::string& fuid) {
    info->fuid = fuid;
    EvtDispatcher::Trigger(Events::GetFUID);
}
void PlayerRecordModel::UpdateAdjustToken(const std::string& jsonStr) {
    DebugLog("[Json] AdjustToken = {}", jsonStr);
    if (jsonStr.find_first_not_of(" \t\r\n") == std::string::npos) return;
    auto json = Json::Parse(jsonStr);
    if (!json || json->Members().empty()) return;
    _adjustTokens.clear();
    for (const Json::Member& member : json->Members())
        if (!member.Key.empty()) _adjustTokens.emplace(member.Key, member.Value.AsText());
}
std::string PlayerRecordModel::GetAdjustToken(const std::string& eventName) const {
    auto token = _adjustTokens.find(eventName);
    return token == _adjustTokens.end() ? "" : token->second;
}

template <class T>
static bool AddOnce(std::vector<T>& list, const T& value) {
    if (std::find(list.begin(), list.end(), value) != list.end()) return false;
    list.push_back(value);
    return true;
}
bool PlayerRecordModel::GetCanNotification(int index) {
    if (info->IsHasNotification || AppStatic().DeviceAndroidVersion < Const::NotificationPermissionRequiredAndroidVersion ||
        Service<IDeviceServices>().HasNotificationPermission() || !AddOnce(info->NotificationGuideIdList, index))
        return false;
    Save();
    return true;
}
void PlayerRecordModel::SetHasNotification() {
    if (!std::exchange(info->IsHasNotification, true)) Save();
}
void PlayerRecordModel::SetLastNotificationId(int id) { AddOnce(info->lastNotificationIdList, id); }
void PlayerRecordModel::AddThinkingDataStrategyPackId(const std::string& id) {
    AddOnce(info->thinkingDataStrategyPackIds, id);
    Save();
}
void PlayerRecordModel::AddUsedGiftCodes(const std::string& id) {
    if (AddOnce(info->usedGiftCodes, id)) {
        Json parameters = Json::Object();
        parameters.Set("gift_code", "gift_code_" + id);
        Service<IAnalytics>().Event(Const::Gift_Exchange, parameters);
    }
    Save();
}
