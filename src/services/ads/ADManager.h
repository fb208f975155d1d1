#pragma once
// Loads and shows ads; GameADManager decides when. Creates the ad units when the ad service and the remote configuration are ready. Also
// applies the remote values for other parts of the game.
#include <memory>

#include "framework/IMgr.h"
#include "services/ads/ADUnit.h"

class EventArgs;

namespace CFramework {

class ADManager : public IMgr {
public:
    ADManager();
    ~ADManager() override;
    void Init() override;
    bool IsInited() override;
    bool CanSkip() override { return true; }
    void Dispose() override;
    const char* FullName() const override { return "CFramework.ADManager"; }
    void SetDebug(bool enable);
    bool IsDebug() const;

    // ---- ad units, by id. If there is no such unit, the callbacks are called immediately: nothing was shown.
    bool IsRewardADReady(const std::string& unitId) const;
    bool IsInterstitialADReady(const std::string& unitId) const;
    void ShowRewardVideoAD(const std::string& adScene, const std::string& unitId, Callback<void(bool)> onReciveCb, Callback<void()> onCloseCb);
    void ShowInterstitialAD(const std::string& adScene, const std::string& unitId, Callback<void()> onCloseCb);
    void ShowBannerAD(const std::string& unitId, eBannerADPosition pos);
    void CloseBannerAD(const std::string& unitId);
    void PreloadRewardVideo();
    void PreloadInterstitial();

protected:
    void RefreshAdIds(const std::string& bnrId, const std::string& intId, const std::string& rvId);
    std::string banner, interstitial, rewardVideo;  // ids of the ad units
    // PreLoadADs() creates these units, except for players who already have the ad-free game. A unit without an id stays null.
    std::unique_ptr<BannerADUnit> bannerUnit;
    std::unique_ptr<InterstitialADUnit> interstitialUnit;
    std::unique_ptr<RewardVideoADUnit> rewardVideoUnit;

private:
    void OnInited();
    void Listen();
    void OnRCFetched(const EventArgs&);
    void OnRCRefresh(const EventArgs&);
    void TakeRemoteValues();
    void TakeNewValues();
    void PreLoadADs();
    template <class Unit>
    Unit* Find(const std::unique_ptr<Unit>& unit, const std::string& unitId, const char* asker) const;
    BaseADHandler& adHandler;
    bool isADUnitInited = false;
    bool awaitsFetch_ = false, awaitsRefresh_ = false;
};

}  // namespace CFramework
