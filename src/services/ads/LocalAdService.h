#pragma once
// A local replacement for the ad service. It shows the game's own VideoPanel and AdBanner instead of ads. The player can close a video
// early. Without a network it can't load or show anything.
#include <map>

#include "engine/time/Routine.h"
#include "services/ads/IAdService.h"

class LocalAdService : public IAdService {
public:
    static constexpr float StartSeconds = 0.2f, LoadSeconds = 1.5f;
    static constexpr int RewardedSeconds = 4, InterstitialSeconds = 5;

    void Start(const std::string& key) override;
    bool IsStarted() override { return isStarted_; }
    void SetHasUserConsent(bool consent) override { hasConsent_ = consent; }
    bool HasUserConsent() const { return hasConsent_; }
    void Load(AdFormat format, const std::string& unitId) override;
    bool IsLoaded(AdFormat format, const std::string& unitId) override;
    void Show(AdFormat format, const std::string& unitId) override;
    void ShowBanner(const std::string& unitId, eBannerADPosition pos) override;
    void CloseBanner(const std::string& unitId) override;
    std::string CountryCode() override;

private:
    enum class Stock { Empty, Loading, Loaded };
    using Unit = std::pair<AdFormat, std::string>;
    Routine BecomeReady();
    Routine Fetch(AdFormat format, std::string unitId);
    Routine Refuse(AdFormat format, std::string unitId);
    void Notify(AdEvent::Kind kind, AdFormat format, const std::string& unitId, const char* code = "");
    std::map<Unit, Stock> stock_;
    std::map<std::string, Ref<GameObject>> banners_;
    bool isStarted_ = false, hasConsent_ = false;
};
