#include "services/ads/MaxADHandler.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "data/tables/Const.h"
#include "engine/assets/Settings.h"
#include "engine/numbers/Random.h"
#include "models/DataStatic.h"
#include "models/neighbours/IAnalytics.h"
#include "services/revenue/RevenueKinds.h"
#include "services/AppUtils.h"
#include "services/ads/IAdService.h"
#include "services/consent/AdsUmp.h"

// ---------------------------------------------------------------- lines for testers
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
    IAdService& service = Ask<IAdService>();
    service.Started.Add({this, &MaxADHandler::OnStarted});
    service.Told.Add({this, &MaxADHandler::OnTold});
    service.Start(Settings::Text("service.APPLOVIN_ID"));
}

void MaxADHandler::OnStarted() {
    Log::Info("Max Ready!!!");
    auto tellConsent = [] { Ask<IAdService>().SetHasUserConsent(VelmAds::AdsUmp::MayRequestAds()); };
    SupportBehavior::AddCallbackAfter_Coroutine(Random::Shared().Range(1.0f, 2.0f), {this, tellConsent}, false);
    std::exchange(onInitCb, {})();
}

bool MaxADHandler::IsInited() { return Ask<IAdService>().IsStarted(); }
void MaxADHandler::PreLoadRewardVideoAD(const std::string& unitId) { Ask<IAdService>().Load(AdFormat::Rewarded, unitId); }
void MaxADHandler::PreLoadInterstitialAD(const std::string& unitId) { Ask<IAdService>().Load(AdFormat::Interstitial, unitId); }
bool MaxADHandler::IsRewardADReady(const std::string& unitId) { return Ask<IAdService>().IsLoaded(AdFormat::Rewarded, unitId); }
bool MaxADHandler::IsInterstitialADReady(const std::string& unitId) { return Ask<IAdService>().IsLoaded(AdFormat::Interstitial, unitId); }
void MaxADHandler::ShowRewardVideoAD(const std::string& unitId, const std::string& adScene) {
    _lastRewardAdScene = adScene;
    Ask<IAdService>().Show(AdFormat::Rewarded, unitId);
}
void MaxADHandler::ShowInterstitialAD(const std::string& unitId, const std::string& adScene) {
    _lastInterAdScene = adScene;
    Ask<IAdService>().Show(AdFormat::Interstitial, unitId);
}

// ---------------------------------------------------------------- what the service tells
static void Toast(const AdEvent& event, const char* what) {
    bool isFailure = !event.code.empty();
    std::string why = isFailure ? fmt::format(" Code:{} Network Code:{}", event.code, event.networkCode) : "";
    bool isLoad = event.kind == Kind::LoadFailed;  // no network is to blame
    BaseADHandler::ToastDebug(fmt::format("[{} {}]{}{}", event.format == AdFormat::Rewarded ? "RV" : "INT", what, isLoad ? "" : " NetworkName:" + event.info.NetworkName, why));
}

void MaxADHandler::OnTold(const AdEvent& event) {
    if (event.kind == Kind::RevenuePaid) return OnRevenuePaid(event);
    event.format == AdFormat::Rewarded ? OnRewarded(event) : OnInterstitial(event);
}

void MaxADHandler::OnInterstitial(const AdEvent& event) {
    const std::string& unit = event.info.AdUnitId;
    switch (event.kind) {
        case Kind::Loaded:
            adLoadedCbs(unit, true);
            return Toast(event, "Loaded");
        case Kind::LoadFailed:
            adLoadedCbs(unit, false);
            return Toast(event, "LoadedFailed");
        case Kind::DisplayFailed:
            Log::Error("MaxADHandler: an interstitial could not be shown: {}", event.code);
            adShowCbs(unit, false);
            return Toast(event, "ShowFailed");
        case Kind::Hidden:
            interstitialCloseCbs(unit);
            return Toast(event, "Close");
        default: return;
    }
}

static void Count(const char* name, const AdInfo& info) {
    Json parameters = Json::Object();
    parameters.Set("NetworkName", "NetworkName_" + info.NetworkName);
    parameters.Set("NetworkPlacement", "NetworkPlacement_" + info.NetworkPlacement);
    parameters.Set("DspName", "DspName_" + info.DspName);
    Ask<IAnalytics>().Event(name, parameters);
}

void MaxADHandler::OnRewarded(const AdEvent& event) {
    const std::string& unit = event.info.AdUnitId;
    switch (event.kind) {
        case Kind::Loaded:
            adLoadedCbs(unit, true);
            return Toast(event, "Loaded");
        case Kind::LoadFailed:
            adLoadedCbs(unit, false);
            return Toast(event, "LoadedFail");
        case Kind::DisplayFailed:
            DebugLog("MaxADHandler: a video could not be shown: {}", event.code);
            adShowCbs(unit, false);
            return Toast(event, "ShowFailed");
        case Kind::Displayed:
            adShowCbs(unit, true);
            Count(Const::RV_Open, event.info);
            return Toast(event, "Show");
        case Kind::Clicked: return Toast(event, "Click");
        case Kind::Hidden:
            videoAdCloseCbs(unit);
            Count(Const::RV_Close, event.info);
            return Toast(event, "Close");
        case Kind::RewardReceived:
            adRewardReceiveCbs(unit, true);
            return DataStatic::SaveAllData();
        case Kind::RevenuePaid: return;
    }
}

void MaxADHandler::OnRevenuePaid(const AdEvent& event) {
    bool isRewarded = event.format == AdFormat::Rewarded;
    const char* format = isRewarded ? "Rewarded" : "Interstitial";
    std::string scene = isRewarded ? _lastRewardAdScene : _lastInterAdScene;
    if (scene.empty()) scene = "null";
    ToastDebug(fmt::format("MAX[{}Reward] NetworkName: {} $:{}", format, event.info.NetworkName, event.info.Revenue));
    EvtDispatcher::Trigger(Events::OnGameRevenue, {eRevenueType::AD, std::make_shared<AdInfo>(event.info), format, true, scene});
}
