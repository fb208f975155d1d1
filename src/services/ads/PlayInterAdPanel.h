#pragma once
// Announces an interstitial, and pays the player some coins afterwards. The panel counts down five seconds before the interstitial, and
// again before it pays; a tap skips the countdown.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class PlayInterAdPanelCom;

class PlayInterAdPanel : public CFramework::UIObject {
public:
    static BigInteger RewardFor(const BigInteger& incomePerMin);
    static void ShowSample();
    // Call it after a reward for a video. Closes the panel if the interstitial hasn't begun yet. Otherwise the panel stays open until the
    // player has got the coins for the interstitial.
    void CallOff();
    void Init() override;
    void Close() override;
    int GetCurrentSortLayer() override;

private:
    static constexpr int Countdown = 5;
    static constexpr float oneSecTimeSchedule = 1;
    void OnUpdate();
    void Continue();
    void OnInterstitialClosed();
    void ClaimAndClose();
    void AskForNoAd();
    void OnNoAdClosed();
    void OnNoAdBought();
    void ShowTime();
    Ref<PlayInterAdPanelCom> m_panel;
    BigInteger _reward;
    bool isReceiveReward = false, isPlayInterAd = false, canClickMask = true;
    double oneSecTimer = 0;  // game time at which the countdown's current second began
    int interAdTimer = Countdown;
};
