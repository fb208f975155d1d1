#include "services/notifications/NotificationHandler.h"

#include "core/DebugMode.h"
#include "core/TimeUtils.h"
#include "core/Try.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Scene.h"
#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/NotificationManager.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/interfaces/IHud.h"
#include "models/interfaces/INetFish.h"
#include "models/interfaces/IShop.h"
#include "services/AnalyticsManager.h"
#include "services/notifications/CloudNotification.h"
#include "services/notifications/LocalNotifications.h"
#include "ui/pieces/ConfirmPanel.h"
#include "ui/pieces/WaitingPanel.h"

FIELDS_OF(NotificationHandler, Component)

namespace {
struct Current {
    Ref<NotificationHandler> inst;
};
constexpr int Hour = 3600, Day = 24 * Hour;

void Plan(const char* intent, const std::string& title, const std::string& text, int seconds) {
    Mgr::notificationMgr()->CreateMessage(title, text, seconds, intent, "");
}
bool IsReady() { return Mgr::notificationMgr() && Mgr::notificationMgr()->IsInited(); }
int SecondsOfDay(const DateTime& time) { return time.Hour() * Hour + time.Minute() * 60 + time.Second(); }
}  // namespace

NotificationHandler* NotificationHandler::Inst() { return Context::Of<Current>().inst.Get(); }
void NotificationHandler::Awake() { Context::Of<Current>().inst = this; }
void NotificationHandler::Start() { Scenes::KeepAcrossScenes(*Object()); }

// ---------------------------------------------------------------- leaving and returning
void NotificationHandler::OnPause(bool paused) {
    if (!DataStatic::values().IsInited) return;
    // The store's payment window may have paused the game: plan no reminders.
    if (Mgr::uiMgr()->Get<WaitingPanel>()) return DebugLog("Is On Purchase Leave");
    HandleNotification(paused);
}

void NotificationHandler::HandleNotification(bool paused) {
    if (!IsReady()) return;
    if (paused) return RecordNotification();
    CleanNotification();
    Mgr::analyMgr()->ActivateApp();
}

void NotificationHandler::OnQuit() {
    if (DataStatic::values().IsInited && IsReady()) RecordNotification();
}

void NotificationHandler::RecordNotification() {
    if (std::exchange(hasNotification, true)) return;
    Try("planning reminders", [this] {
        OfflineByNetFish();
        Market();
        Offline();
        LoginActivity();
        CommonPush();
    });
    DataStatic::playerRecord()->Save();  // save immediately, because the phone may end the game at any time
}

void NotificationHandler::CleanNotification() {
    if (!IsReady()) return;
    CFramework::INotificationManager& device = *Mgr::notificationMgr();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    std::string intent = device.GetLastNotificationIntent();
    int id = device.GetLastNotificationId();
    if (intent == Const::Push_NetFish) {
        Json parameters = Json::Object();
        parameters.Set("id", fmt::format("id_{}", record.GetOfflineUnlockNetFishTimes()));
        Mgr::analyMgr()->Event(intent, parameters);
    } else if (!intent.empty()) {
        Mgr::analyMgr()->Event(intent, true);
    }
    if (!intent.empty()) device.CancelLastNotificationIntent(id);
    record.ResetNotificationId();
    device.CleanMessage();
    hasNotification = false;
}

// ---------------------------------------------------------------- reminders
// Returns `sec`, or the seconds until 10:00 if the reminder would come at night. In debug mode, it can be 5 seconds instead.
int NotificationHandler::InspectTime(double sec) {
    if (DataStatic::isDebuggerModel() && DataStatic::playerRecord()->GetIsOpenTestLocalPush()) return 5;
    DateTime then = TimeUtils::GetDateTime().AddSeconds(sec);
    if (then.Hour() >= 21) return int(sec) + Day + 10 * Hour - SecondsOfDay(then);
    if (then.Hour() <= 8) return int(sec) + 10 * Hour - SecondsOfDay(then);
    return int(sec);
}

void NotificationHandler::OfflineByNetFish() {
    if (!Service<INetFish>().HasUncaughtFish()) return;
    int times = DataStatic::playerRecord()->GetOfflineUnlockNetFishTimes();
    Plan(Const::Push_NetFish, Localized("Push_NetFishTitle"), Localized("Push_NetFish"), 4 * Hour * std::max(times + 1, 1));
}

void NotificationHandler::Market() {
    MarketModel* market = DataStatic::player()->GetMarketModel();
    if (!market || market->GetBuildProgress() != BuildProgress::Build) return;
    int left = int(market->GetMaxUnlockTime());
    if (left > 0) Plan(Const::Push_M, Localized("Push_MarketTitle"), Localized("Push_MarketBuildComplete"), InspectTime(left));
}

void NotificationHandler::Offline() {
    int hours = Service<IShop>().GetOfflineDuration();
    Plan(Const::Push_Offline, Localized("Push_OfflineTitle"), FillText(Localized("Push_OfflineDes"), hours), InspectTime(hours * Hour));
}

void NotificationHandler::LoginActivity() {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetSignupDays() > 5 || !record.CanSignup()) return;
    int noon = Day + 12 * Hour - SecondsOfDay(TimeUtils::GetDateTime());
    Plan(Const::Push_DR, Localized("Push_LoginActivityTitle"), Localized("Push_LoginActivity"), noon);
}

int NotificationHandler::SecondsToDaily() {
    constexpr int Evening = 20 * Hour + 15 * 60, LaterToday = 45 * 60;
    int left = Evening - SecondsOfDay(TimeUtils::GetDateTime());
    return left > 0 ? left : InspectTime(left + LaterToday);
}
void NotificationHandler::CommonPush() {
    std::string text = Localized("Push_Daily" + std::to_string(Random::Shared().Range(1, 5)));
    Plan(Const::Push_Normal, Localized("Push_DailyTitle"), text, SecondsToDaily());
}

// ---------------------------------------------------------------- permission
void NotificationHandler::PermissionRequest() {
    if (LocalNotifications::IsAllowed()) return;
    auto answer = [](bool isYes) {
        DebugLog("Have Notifications Permission = {}", isYes ? "Allowed" : "Denied");
        if (!isYes) return;
        LocalNotifications::Allow();
        Mgr::notificationMgr()->CheckInit();
        if (Inst()) Inst()->InitCloudMessage();
    };
    ConfirmPanel::Ask({.title = Localized("Push_PermissionTitle"), .text = Localized("Push_Permission"), .answer = {NoOwner, answer}});
}

void NotificationHandler::WaitPermissionRequest() { AskLater(); }
Routine NotificationHandler::AskLater() {
    if (AppStatic().GameType == GameType::Normal) {  // in the harbour, the player mustn't open another panel during the wait
        Service<IHud>().SetInputEnabled(false);
        co_await Seconds(0.3f);
        Service<IHud>().SetInputEnabled(true);
    }
    PermissionRequest();
}

void NotificationHandler::InitCloudMessage() { CloudNotification::Instance().Initialize(); }
