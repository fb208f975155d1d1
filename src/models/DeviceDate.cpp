#include "models/DeviceDate.h"

#include "core/TimeUtils.h"
#include "data/records/SaveManager.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"

// This record stays on the device when another saved game is loaded. Both times are UTC.
struct DeviceDateInfo {
    std::string latest;  // the game's date at the last save or start
    // The device's earliest date since it fell behind `latest`; empty if it isn't behind.
    std::string behind;
    FIELDS(latest, behind)
    void InitDefault() {}
};

void DeviceDate::Correct() {
    DeviceDateInfo& info = Context::Of<DeviceDateInfo>() = Mgr::saveMgr()->Load<DeviceDateInfo>();
    std::optional<DateTime> latest = DateTime::Parse(info.latest), behind = DateTime::Parse(info.behind);
    DateTime device = Clock::UtcNow();
    constexpr double Day = 86400;  // seconds after which an earlier device date is accepted as right
    bool isEarlier = latest && device < *latest, isRight = behind && device.SecondsSince(*behind) >= Day;
    if (isEarlier && !isRight) {
        info.behind = (behind ? std::min(*behind, device) : device).ToText();
        Clock::SetUtc(*latest);
    } else {
        info = {device.ToText(), ""};
    }
    Mgr::saveMgr()->Save(info);
}

void DeviceDate::Remember() {
    if (!Mgr::saveMgr()) return;
    DeviceDateInfo& info = Context::Of<DeviceDateInfo>();
    info.latest = Clock::UtcNow().ToText();
    Mgr::saveMgr()->Save(info);
}

bool DeviceDate::IsWrong(const DateTime& past) {
    constexpr double TwoZones = 26 * 3600;
    const DateTime now = TimeUtils::GetDateTime(), beforeGame(2025, 12, 1);
    return past.SecondsSince(now) > TwoZones || (past < beforeGame && now >= beforeGame);
}

bool DeviceDate::MendOffer(std::string& end, double days) {
    auto date = DateTime::Parse(end);
    if (!date || !IsWrong(date->AddDays(-days))) return false;
    end = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddDays(days));
    return true;
}
