#include "services/AnalyticsManager.h"

#include "core/DebugMode.h"
#include "data/records/SaveManager.h"
#include "data/records/PlayerRecordInfo.h"
#include "engine/assets/Settings.h"
#include "engine/text/LetterCase.h"
#include "framework/Mgr.h"
#include "services/analytics/AdjustHandler.h"
#include "services/analytics/FacebookHandler.h"
#include "services/analytics/FirebaseHandler.h"
#include "services/analytics/SingularTrackHandler.h"
#include "services/analytics/TikTokTrackHandler.h"

AnalyticsManager::AnalyticsManager()
    : firebaseHandler(std::make_unique<FirebaseHandler>()),
      facebookHandler(std::make_unique<FacebookHandler>()),
      tikTokHandler(std::make_unique<TikTokTrackHandler>()),
      singularHandler(std::make_unique<SingularTrackHandler>()),
      analyticses{firebaseHandler.get(), facebookHandler.get(), tikTokHandler.get()},
      singularCountDownLatch(2, {this, &AnalyticsManager::InitSingularHandler}) {}
AnalyticsManager::~AnalyticsManager() = default;

void AnalyticsManager::Init() {
    GameSaveManager* saves = Mgr::saveMgr();
    if (saves && saves->IsExist<PlayerRecordInfo>()) _signupDays = saves->Load<PlayerRecordInfo>().signupDays;
    SetService<IAnalytics>(&entry_);
    firebaseHandler->InitAnalytics();
    facebookHandler->InitAnalytics(Settings::Text("service.FACEBOOK_ID"));
    tikTokHandler->InitAnalytics(Settings::Text("service.TikTokAppId"));
}

// ---------------------------------------------------------------- events
// If a service throws, the services after it miss the event, but the game continues.
void AnalyticsManager::Event(const std::string& eventName, const Json& parameters) try {
    for (BaseAnalytics* service : analyticses)
        if (service->IsInit()) service->Event(eventName, parameters);
} catch (const std::exception& e) {
    DebugLog("Analyticses Event:{}", e.what());
}

void AnalyticsManager::Event(const std::string& eventName, bool haveDay) {
    if (haveDay) Event(eventName, fmt::format("Day_{}", _signupDays));
    else Event(eventName, Json::Object());
}

void AnalyticsManager::Event(const std::string& eventName, const std::string& extra) {
    Json parameters = Json::Object();
    parameters.Set(eventName, extra);
    Event(eventName, parameters);
}

template <class... A>
void AnalyticsManager::NotifyReady(void (BaseAnalytics::*event)(A...), A... details) {
    for (BaseAnalytics* service : analyticses)
        if (service->IsInit()) (service->*event)(details...);
}
void AnalyticsManager::LevelStart(int level, int attempt) { NotifyReady(&BaseAnalytics::LevelStart, level, attempt); }
void AnalyticsManager::LevelComplete(int level, int attempt) { NotifyReady(&BaseAnalytics::LevelComplete, level, attempt); }
void AnalyticsManager::LevelRestart(int level, int attempt) { NotifyReady(&BaseAnalytics::LevelRestart, level, attempt); }
void AnalyticsManager::LevelFail(int level, int attempt) { NotifyReady(&BaseAnalytics::LevelFail, level, attempt); }
void AnalyticsManager::TutorialStart() { NotifyReady(&BaseAnalytics::TutorialBegin); }
void AnalyticsManager::ActivateApp() { NotifyReady(&BaseAnalytics::ActivateApp); }

void AnalyticsManager::AchievedLevel(int level) {
    for (BaseAnalytics* service : analyticses) service->AchievedLevel(level);
}
void AnalyticsManager::Purchased(float money, int id) {
    for (BaseAnalytics* service : analyticses) service->Purchased(money, id);
}

// ---------------------------------------------------------------- revenue
void AnalyticsManager::SendSingularEvent(const std::string& eventName, const Json& parameters) { singularHandler->SendEvent(eventName, parameters); }
void AnalyticsManager::SendAdIlrd(const AdIlrd& revenue) {
    tikTokHandler->SendAdIlrd(revenue);
    singularHandler->SendAdIlrd(revenue);
}
void AnalyticsManager::SendInAppPurchase(const IAPEventInfo& purchase) {
    tikTokHandler->SendInAppPurchase(purchase);
    singularHandler->SendInAppPurchase(purchase);
}
void AnalyticsManager::FacebookLogPurchase(float amount, const std::string& currency, const Json& parameters) {
    if (facebookHandler->IsInit()) facebookHandler->LogPurchase(amount, currency, parameters);
}
bool AnalyticsManager::IsFacebookReady() const { return facebookHandler->IsInit(); }

// ---------------------------------------------------------------- start of the services
void AnalyticsManager::InitAfterUmp() {
    adjustHandler = std::make_unique<AdjustHandler>();
    adjustHandler->InitAnalytics({this, &AnalyticsManager::OnAttributed});
}
void AnalyticsManager::InitAfterFirebaseId() { singularCountDownLatch.CountDown(); }
void AnalyticsManager::InitSingularHandler() { singularHandler->Initialize(); }
bool AnalyticsManager::IsPlayerIdPending() const { return firebaseHandler->IsIdPending(); }

void AnalyticsManager::OnAttributed(const std::string& network, const std::string& campaign) {
    std::string name = LowerCase(network);
    _installRef = name.empty() || name.find("organic") != name.npos ? eInstallRef::GP : eInstallRef::AD;
    _campaign = campaign;
}
