#pragma once
// For a build without an advertising service: everything is always ready, and whoever asks for a film has seen it in the next
// frame. So nobody waits for one that never comes.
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
