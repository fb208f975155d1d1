#pragma once
// Loads and shows the game's advertisements, without asking whether the game wants one now. Once the service is ready it also
// brings what depends on the remote configuration to life: the settings, the shop and the advertising units.
#include <memory>

#include "services/IRewardedVideos.h"

class BaseADHandler;
class InterstitialADUnit;
class RewardVideoADUnit;
class EventArgs;

namespace CFramework {

class ADManager : public IRewardedVideos {
public:
    ADManager();
    ~ADManager() override;
    virtual void Init();
    bool IsInited() const;
    void SetDebug(bool enable);
    bool IsDebug() const;

protected:
    std::unique_ptr<InterstitialADUnit> interstitialUnit;  // none before the service is ready, without an id, or for who
    std::unique_ptr<RewardVideoADUnit> rewardVideoUnit;    // bought the game free of advertisements

private:
    void OnInited();
    void Listen();
    void OnRCFetched(const EventArgs&);
    void OnRCRefresh(const EventArgs&);
    void TakeRemoteValues();
    void TakeNewValues();
    void RefreshAdIds();
    void PreLoadADs();
    BaseADHandler& adHandler;
    std::string interstitial, rewardVideo;  // ids of the units
    bool awaitsFetch_ = false, awaitsRefresh_ = false;
};

}  // namespace CFramework
