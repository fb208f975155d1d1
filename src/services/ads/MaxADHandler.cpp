#include "services/ads/MaxADHandler.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "data/tables/Const.h"
#include "engine/assets/Settings.h"
#include "engine/numbers/Random.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/interfaces/IAnalytics.h"
#include "services/revenue/RevenueKinds.h"
#include "services/AppUtils.h"
#include "services/consent/AdsUmp.h"

// ---------------------------------------------------------------- messages for testers
namespace {
struct Toasts {
    bool isOn = false;
};
using Kind = AdEvent::Kind;
}  // namespace
void BaseADHandler::SetDebug(bool enable) { Context::Of<Toasts>().isOn = enable; }
bool BaseADHandler::IsDebug() { return Context::Of<Toasts>().isOn; }
void BaseADHandler::ToastDebug(const std::string& text) {
    if (IsDebug()) AppUtils::ToastText(text);
}

// ---------------------------------------------------------------- requests
MaxADHandler& MaxADHandler::Inst() { return Context::Of<MaxADHandler>(); }

void MaxADHandler::Init(Callback<void()> initCb) {
    onInitCb = std::move(initCb);
    IAdService& service = Service<IAdService>();
    service.Started.Add({this, &MaxADHandler::OnStarted});
    service.OnAdEvent.Add({this, &MaxADHandler::OnAdEvent});
    service.Start(Settings::Text("service.APPLOVIN_ID"));
}

void MaxADHandler::OnStarted() {
    Log::Info("Max Ready!!!");
    auto tellConsent = [] { Service<IAdService>().SetHasUserConsent(VelmAds::AdsUmp::MayRequestAds()); };
    SupportBehavior::AddCallbackAfter_Coroutine(Random::Shared().Range(1.0f, 2.0f), {this, tellConsent}, false);
    std::exchange(onInitCb, {})();
}

void MaxADHandler::Dispose() {
    Service<IAdService>().Started.Remove({this, &MaxADHandler::OnStarted});
    Service<IAdService>().OnAdEvent.Remove({this, &MaxADHandler::OnAdEvent});
}

bool MaxADHandler::IsInited() { return Service<IAdService>().IsStarted(); }
void MaxADHandler::PreLoadRewardVideoAD(const std::string& unitId) { Service<IAdService>().Load(AdFormat::Rewarded, unitId); }
void MaxADHandler::PreLoadInterstitialAD(const std::string& unitId) {
    Log::Info("PreLoad InterAd *******{}*******", unitId);
    Service<IAdService>().Load(AdFormat::Interstitial, unitId);
}
bool MaxADHandler::IsRewardADReady(const std::string& unitId) { return Service<IAdService>().IsLoaded(AdFormat::Rewarded, unitId); }
bool MaxADHandler::IsInterstitialADReady(const std::string& unitId) {
    bool isReady = Service<IAdService>().IsLoaded(AdFormat::Interstitial, unitId);
    DebugLog("MaxSdkInterAD:{} Ready:{}", unitId, isReady);
    return isReady;
}
void MaxADHandler::ShowBannerAD(eBannerADPosition pos, const std::string& unitId) { Service<IAdService>().ShowBanner(unitId, pos); }
void MaxADHandler::CloseBannerAD(const std::string& unitId) { Service<IAdService>().CloseBanner(unitId); }
void MaxADHandler::ShowRewardVideoAD(const std::string& unitId, const std::string& adScene) {
    _lastRewardAdScene = adScene;
    Service<IAdService>().Show(AdFormat::Rewarded, unitId);
}
void MaxADHandler::ShowInterstitialAD(const std::string& unitId, const std::string& adScene) {
    _lastInterAdScene = adScene;
    Service<IAdService>().Show(AdFormat::Interstitial, unitId);
}

// ---------------------------------------------------------------- events of the ad service
// Messages for testers, in the order of AdEvent::Kind. {0} is the network, {1} the error code, {2} the network's own code, {3} the revenue.
static constexpr struct {
    const char *interstitial, *rewarded, *banner = "";
} Lines[] = {
    {"[INT Loaded] NetworkName: {0}", "[RV Loaded] NetworkName: {0}"},
    {"[INT LoadedFailed] Code: {1} Network Code:{2}", "[RV LoadedFail] Code:{1} Network Code:{2}"},
    {"", "[RV Show] NetworkName:{0}"},
    {"[INT ShowFailed] NetworkName:{0} Code:{1} Network Code:{2}", "[RV ShowFailed] NetworkName:{0} Code:{1} Network Code:{2}"},
    {"", "[RV Click] NetworkName:{0}"},
    {"", ""},
    {"[INT Close] NetworkName:{0}", "[RV Close] NetworkName:{0}"},
    {"[INT Reward] NetworkName:{0} $:{3}", "[RV Reward] NetworkName:{0} $:{3}", "[BNR Reward] NetworkName:{0} $:{3}"},
};

static void Toast(const AdEvent& event) {
    const auto& line = Lines[int(event.kind)];
    const char* text = event.format == AdFormat::Banner ? line.banner : event.format == AdFormat::Rewarded ? line.rewarded : line.interstitial;
    if (*text) BaseADHandler::ToastDebug(FillText(text, event.info.NetworkName, event.code, event.networkCode, event.info.Revenue));
}

static void CountVideo(const char* name, const AdInfo& info) {
    Json parameters = Json::Object();
    parameters.Set("NetworkName", "NetworkName_" + info.NetworkName);
    parameters.Set("NetworkPlacement", "NetworkPlacement_" + info.NetworkPlacement);
    parameters.Set("DspName", "DspName_" + info.DspName);
    Service<IAnalytics>().Event(name, parameters);
}

void MaxADHandler::OnAdEvent(const AdEvent& event) {
    const std::string& unit = event.info.AdUnitId;
    bool isRewarded = event.format == AdFormat::Rewarded;
    switch (event.kind) {
        case Kind::Loaded:
        case Kind::LoadFailed: adLoadedCbs(unit, event.kind == Kind::Loaded); break;
        case Kind::Displayed:
            if (!isRewarded) break;
            adShowCbs(unit, true);
            CountVideo(Const::RV_Open, event.info);
            break;
        case Kind::DisplayFailed:
            if (!isRewarded || DataStatic::isDebuggerModel()) Log::Error("MaxADHandler: the ad unit {} couldn't show an ad: {}", unit, event.code);
            adShowCbs(unit, false);
            break;
        case Kind::Clicked: break;
        case Kind::RewardReceived:
            adRewardReceiveCbs(unit, true);
            DataStatic::SaveAllData();
            break;
        case Kind::Hidden:
            (isRewarded ? videoAdCloseCbs : interstitialCloseCbs)(unit);
            if (isRewarded) CountVideo(Const::RV_Close, event.info);
            break;
        case Kind::RevenuePaid: OnRevenuePaid(event); break;
    }
    Toast(event);
}

void MaxADHandler::OnRevenuePaid(const AdEvent& event) {
    const auto& [format, adScene] = event.format == AdFormat::Banner     ? std::pair("Banner", std::string("banner"))
                                    : event.format == AdFormat::Rewarded ? std::pair("Rewarded", _lastRewardAdScene)
                                                                         : std::pair("Interstitial", _lastInterAdScene);
    ToastDebug(fmt::format("MAX[{}Reward] NetworkName:{} $:{}", format, event.info.NetworkName, event.info.Revenue));
    DebugLog("adScene={} adFormat={} AdInfo.Revenue={}", adScene, format, event.info.Revenue);
    if (adScene.empty()) DebugLog("AdRevenuePaidEvent adScene is null!");
    EvtDispatcher::Trigger(Events::OnGameRevenue, {eRevenueType::AD, std::make_shared<AdInfo>(event.info), format, true, adScene.empty() ? "null" : adScene});
}
