#include "services/ads/LocalAdService.h"

#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "services/ads/VideoPanel.h"

void LocalAdService::Start(const std::string&) { BecomeReady(); }

Routine LocalAdService::BecomeReady() {
    co_await RealSeconds(StartSeconds);
    isStarted_ = true;
    Started();
}

std::string LocalAdService::CountryCode() { return Device::Region(); }

bool LocalAdService::IsLoaded(AdFormat format, const std::string& unitId) {
    auto stock = stock_.find({format, unitId});
    return stock != stock_.end() && stock->second == Stock::Loaded;
}

// Does nothing if an ad is already loaded or is being loaded.
void LocalAdService::Load(AdFormat format, const std::string& unitId) {
    Stock& stock = stock_[{format, unitId}];
    if (stock != Stock::Empty) return;
    stock = Stock::Loading;
    Fetch(format, unitId);
}

Routine LocalAdService::Fetch(AdFormat format, std::string unitId) {
    co_await RealSeconds(LoadSeconds);
    bool hasCome = Device::NetworkReachable();
    stock_[{format, unitId}] = hasCome ? Stock::Loaded : Stock::Empty;
    Notify(hasCome ? AdEvent::Kind::Loaded : AdEvent::Kind::LoadFailed, format, unitId, hasCome ? "" : "NetworkError");
}

Routine LocalAdService::Refuse(AdFormat format, std::string unitId) {
    co_await NextFrame();
    Notify(AdEvent::Kind::DisplayFailed, format, unitId, "NetworkError");
}

void LocalAdService::Show(AdFormat format, const std::string& unitId) {
    bool isLoaded = IsLoaded(format, unitId);
    if (isLoaded) stock_[{format, unitId}] = Stock::Empty;
    VideoPanel* video = isLoaded && Device::NetworkReachable() ? VideoPanel::Open(format == AdFormat::Rewarded, format == AdFormat::Rewarded ? RewardedSeconds : InterstitialSeconds) : nullptr;
    if (!video) {
        Refuse(format, unitId);
        return;
    }
    using Kind = AdEvent::Kind;
    if (format == AdFormat::Rewarded) video->onWatched = {this, [this, unitId] { Notify(Kind::RewardReceived, AdFormat::Rewarded, unitId); }};
    video->onTapped = {this, [this, format, unitId] { Notify(Kind::Clicked, format, unitId); }};
    video->onClosed = {this, [this, format, unitId] { Notify(Kind::Hidden, format, unitId); }};
    Notify(Kind::Displayed, format, unitId);
    Notify(Kind::RevenuePaid, format, unitId);
}

void LocalAdService::ShowBanner(const std::string& unitId, eBannerADPosition pos) {
    CloseBanner(unitId);
    GameObject* strip = Mgr::uiMgr() && Device::NetworkReachable() ? Mgr::uiMgr()->Add("AdBanner") : nullptr;
    if (!strip) return;
    Vector2 edge(0.5f, pos == eBannerADPosition::Top ? 1 : 0);
    strip->Rect()->SetAnchors(edge, edge);
    strip->Rect()->SetPivot(edge);
    strip->Rect()->SetAnchoredPosition({0, 0});
    banners_[unitId] = strip;
    Notify(AdEvent::Kind::RevenuePaid, AdFormat::Banner, unitId);
}
void LocalAdService::CloseBanner(const std::string& unitId) {
    if (auto banner = banners_.find(unitId); banner != banners_.end() && banner->second) banner->second->Destroy();
    banners_.erase(unitId);
}

// The revenue is invented: these ads don't earn anything.
void LocalAdService::Notify(AdEvent::Kind kind, AdFormat format, const std::string& unitId, const char* code) {
    AdEvent event{kind, format, {unitId, "Tidemill", "local_film", "none"}, code, *code ? -1 : 0};
    if (kind == AdEvent::Kind::RevenuePaid) {
        event.info.Revenue = 0.004;
        event.info.RevenuePrecision = "estimated";
    }
    OnAdEvent(event);
}
