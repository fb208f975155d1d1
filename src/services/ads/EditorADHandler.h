#pragma once
// Replaces the ad service if the settings have no key for it. An ad is always ready, and counts as watched in the next frame, so that
// nothing waits for an ad that never comes.
#include "engine/time/Routine.h"
#include "services/ads/BaseADHandler.h"

class EditorADHandler : public BaseADHandler {
public:
    static EditorADHandler& Inst() { return Context::Of<EditorADHandler>(); }
    void Init(Callback<void()> initCb) override { initCb(); }
    void ShowRewardVideoAD(const std::string& unitId, const std::string&) override { Finish(unitId, true); }
    void ShowInterstitialAD(const std::string& unitId, const std::string&) override { Finish(unitId, false); }
    bool IsRewardADReady(const std::string&) override { return true; }
    bool IsInterstitialADReady(const std::string&) override { return true; }

private:
    Routine Finish(std::string unitId, bool isForReward) {
        co_await NextFrame();
        if (isForReward) adRewardReceiveCbs(unitId, true);
        (isForReward ? videoAdCloseCbs : interstitialCloseCbs)(unitId);
    }
};
