#include "data/records/PlayerRecordInfo.h"

#include "core/TimeUtils.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/text/LocalizationManager.h"

template <>
const FieldTable& Fields::Of<PlayerRecordInfo>() {
    static const FieldTable table = Build<PlayerRecordInfo>("", [](PlayerRecordInfo& record, auto&& visit) { record.EachField(visit); });
    return table;
}

int LeaveTimeZones::CurrentZone() { return int(Clock::LocalNow().SecondsSince(Clock::UtcNow()) / 60); }

SystemLanguage PlayerRecordInfo::DeviceLanguage() { return CFramework::LocalizationManager::FromDevice(Device::Language()); }

void PlayerRecordInfo::InitDefault() {
    // Keep these values when everything else starts again.
    PlayerRecordInfo fresh;
    fresh.GuidePass = std::move(GuidePass);
    fresh.GameTime = std::move(GameTime);
    fresh.RevenueReports = std::move(RevenueReports);
    fresh.usedResources = std::move(usedResources);
    fresh.iapTimes = std::move(iapTimes);
    *this = std::move(fresh);
    std::string now = TimeUtils::GetDateTimeStr();
    for (std::string* date : {&installGameDate, &lastLeaveGameDate, &lastWatchADTime, &lastRatingPopupDateStr, &missionDate, &lastWatchADTime_every, &lastOpenChestTime, &lastUpgradeMachineTime, &lastOpenClickProgressStr})
        *date = now;
    nextRateUsDate = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddSeconds(2 * 3600));
    isOpenTestUMP = true;
    CheckAchievement = true;
}

void SettingInfo::InitDefault() {
    *this = {};
    vibrate = sound = bgm = true;
}
