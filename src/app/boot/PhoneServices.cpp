#include "app/boot/PhoneServices.h"

#include "app/VideoOffers.h"
#include "framework/Mgr.h"
#include "framework/NotificationManager.h"
#include "models/interfaces/IDeviceServices.h"
#include "models/interfaces/IPhone.h"
#include "services/AnalyticsManager.h"
#include "services/AppUtils.h"
#include "services/LocalPhone.h"
#include "services/ads/GameADManager.h"
#include "services/ads/LocalAdService.h"
#include "services/analytics/EventFile.h"
#include "services/consent/LocalConsentService.h"
#include "services/notifications/LocalNotifications.h"
#include "services/notifications/NotificationHandler.h"
#include "services/revenue/RevenueStatic.h"

namespace {
struct Consent : IConsent {
    bool IsEeaUser() override { return VelmAds::AdsUmp::IsEeaUser(); }
    void Handle(bool isDebug, bool useLastStatus, Callback<void(bool)> granted) override { VelmAds::AdsUmp::Handle(isDebug, useLastStatus, std::move(granted)); }
};

struct PlayerId : IPlayerId {
    bool IsPending() override { return Mgr::analyMgr() && Mgr::analyMgr()->IsPlayerIdPending(); }
};

struct Phone : IPhone {
    void Toast(const std::string& message) override { AppUtils::ToastText(message); }
    void StartRevenueReports() override { RevenueStatic::Init(); }
    void FindNotch() override { AppUtils::GetAndroidSafeArea(); }
    void StartPushMessages() override { CloudNotification::Instance().Initialize(); }
    void AskForNotifications() override {
        if (auto* reminders = NotificationHandler::Inst()) reminders->PermissionRequest();
    }
    void CleanNotification() override {
        if (auto* reminders = NotificationHandler::Inst()) reminders->CleanNotification();
    }
    void SetInstallReferrer() override { InstallReferrerReporter::SetInstallReferrer(); }
    void CheckOpenInterstitialAd() override { AppUtils::CheckOpenInterstitialAd(); }
    bool IsShowingAd() override { return Mgr::adMgr() && Mgr::adMgr()->GetIsShowingAd(); }
};

struct DeviceServices : IDeviceServices {
    std::string AdId() override { return AppUtils::GetAdId(); }
    std::string DeviceId() override { return AppUtils::generateDeviceUniqueIdentifier(); }
    bool HasNotificationPermission() override { return LocalNotifications::IsAllowed(); }
    void AskForNotificationPermission() override {
        if (auto* reminders = NotificationHandler::Inst()) reminders->WaitPermissionRequest();
    }
};

template <class Interface, class Provider>
void Provide() {
    SetService<Interface>(&Context::Of<Provider>());
}

void OnConsented(Mgr&) {
    Mgr::analyMgr()->InitAfterUmp();
    auto& ads = Context::Of<GameADManager>();
    Mgr::Managers().adMgr = &ads;
    ads.Init();
}
void OnIdentified(Mgr&) { Mgr::analyMgr()->InitAfterFirebaseId(); }
}  // namespace

void SetPhoneServices() {
    Provide<IConsent, Consent>();
    Provide<IPlayerId, PlayerId>();
    Provide<IPhone, Phone>();
    Provide<IDeviceServices, DeviceServices>();
    Provide<IOfferPanels, VideoOffers>();
    Provide<IAdService, LocalAdService>();
    Provide<ITrackingServices, EventFile>();
    Provide<VelmAds::IConsentService, LocalConsentService>();
    Provide<IInstallReferrer, LocalInstallReferrer>();
    Provide<IPushService, LocalPush>();
    UniLocalNotification::Use(&Context::Of<LocalNotifications>());
    Context::Of<LocalScreen>().Begin();
    Mgr::SetLaterSteps(&OnConsented, &OnIdentified);
}
