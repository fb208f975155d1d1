#include "framework/NotificationManager.h"

#include "core/EvtDispatcher.h"
#include "engine/Context.h"

namespace {
struct NotificationState {
    ILocalNotifications* device = nullptr;
    void (*granted)() = nullptr;
    void (*ask)() = nullptr;
};
NotificationState& TheNotifications() { return Context::Of<NotificationState>(); }
ILocalNotifications* Notifier() { return TheNotifications().device; }
}  // namespace

void UniLocalNotification::Use(ILocalNotifications* device) { TheNotifications().device = device; }
void UniLocalNotification::Initialize() {
    if (Notifier()) Notifier()->Initialize();
}
bool UniLocalNotification::IsInit() { return Notifier() && Notifier()->IsInit(); }
bool UniLocalNotification::IsLocalNotificationPermitted() { return Notifier() && Notifier()->IsPermitted(); }
int UniLocalNotification::Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string& largeIcon) {
    return Notifier() ? Notifier()->Register(delaySeconds, message, title, intentData, largeIcon) : -1;
}
void UniLocalNotification::CancelAll() {
    if (Notifier()) Notifier()->CancelAll();
}
void UniLocalNotification::CancelNotification(int id) {
    if (Notifier()) Notifier()->Cancel(id);
}
void UniLocalNotification::CheckInitialize() {
    if (IsLocalNotificationPermitted() && !IsInit()) Initialize();
}
std::string UniLocalNotification::GetLastNotificationIntent() { return Notifier() ? Notifier()->LastIntent() : ""; }
int UniLocalNotification::GetLastNotificationId() { return Notifier() ? Notifier()->LastId() : -1; }

namespace CFramework {

void NotificationManager::SetPlayerSteps(void (*granted)(), void (*ask)()) {
    TheNotifications().granted = granted;
    TheNotifications().ask = ask;
}

void NotificationManager::CreateMessage(const std::string& title, const std::string& msg, int sec, const std::string& intentDate, const std::string& largeIcon) {
    if (UniLocalNotification::IsLocalNotificationPermitted())
        UniLocalNotification::Register(sec, msg, title, intentDate, largeIcon);
    else
        Log::Error("Notification not permitted!");
}

void NotificationManager::CheckInit() {
    if (TheNotifications().granted) TheNotifications().granted();
    EvtDispatcher::Trigger(Events::OnNotificationChange);
    UniLocalNotification::CheckInitialize();
}

void NotificationManager::ChangeNotification(int index) {
    if (index != 0 && TheNotifications().ask) TheNotifications().ask();
}

}  // namespace CFramework
