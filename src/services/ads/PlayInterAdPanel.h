#pragma once
// Announces an interstitial, and pays the player a little for having seen it. Both times it counts five seconds down; a tap
// goes on at once.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class PlayInterAdPanelCom;

class PlayInterAdPanel : public CFramework::UIObject {
public:
    static BigInteger RewardFor(const BigInteger& incomePerMin);
    static void ShowSample();
    void CallOff();  // he has just seen another one. What he is owed for this one stays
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
    double oneSecTimer = 0;  // game time of the last count
    int interAdTimer = Countdown;
};
