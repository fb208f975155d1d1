#include "services/notifications/LocalNotifications.h"

#include "core/TimeUtils.h"
#include "engine/data/JsonFields.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "services/AppUtils.h"
#include "services/PhoneSetup.h"

static std::string Path() { return Device::PlayerFolder() + "/reminders.json"; }

bool LocalNotifications::IsAllowed() {
    return PhoneSetup::Get().notificationsAllowed || Storage::Player().GetInt("notifications_allowed") || !AppUtils::ShouldShowNotificationPermission();
}
void LocalNotifications::Allow() { Storage::Player().SetInt("notifications_allowed", 1); }

void LocalNotifications::Initialize() {
    if (!IsAllowed() || std::exchange(isInit_, true)) return;
    std::string error;
    if (auto text = FileSteps::ReadWhole(Path()); text && !text->empty() && !JsonFields::Read(reminders_, *text, error)) Log::Error("reminders.json can't be read: {}", error);
    opener_.id = -1;
    for (const Reminder& reminder : reminders_.list)
        if (reminder.id == PhoneSetup::Get().openedBy) opener_ = reminder;
}

// Doesn't wait until the data is on the disk, because that would delay quitting. A power cut may leave the file empty.
void LocalNotifications::Keep() {
    if (Device::PlayerFolder().empty()) return;
    if (!(std::ofstream(Path()) << JsonFields::Write(reminders_) << std::flush)) Log::Error("reminders.json can't be written: {}", std::strerror(errno));
}

int LocalNotifications::Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string&) {
    int id = ++reminders_.lastId;
    reminders_.list.push_back({id, TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddSeconds(delaySeconds)), title, message, intentData});
    DataStatic::playerRecord()->SetLastNotificationId(id);
    Keep();
    return id;
}
void LocalNotifications::CancelAll() {
    if (reminders_.list.empty()) return;
    reminders_.list.clear();
    Keep();
}
void LocalNotifications::Cancel(int id) {
    if (std::erase_if(reminders_.list, [id](const Reminder& reminder) { return reminder.id == id; })) Keep();
}

// Returns the id of the reminder that opened the game. Returns -1 if there is none, if another saved game planned it, or if it was already reported.
int LocalNotifications::LastId() {
    const std::vector<int>& planned = DataStatic::playerRecord()->GetLastNotificationId();
    return std::find(planned.begin(), planned.end(), opener_.id) == planned.end() ? -1 : opener_.id;
}
std::string LocalNotifications::LastIntent() { return LastId() < 0 ? "" : opener_.intent; }
