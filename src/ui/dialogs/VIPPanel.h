#pragma once
// What a visitor gives for a video. Each world's visitors open it; who they are says what they bring and in which money.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"
#include "ui/pieces/EVipType.h"

class VIPPanelCom;

class VIPPanel : public CFramework::UIObject {
public:
    static void OpenVipPannel(EVipType type, const BigInteger& money = 0);  // the amount, where the visitor brings one of his own
    static void ShowSample() { OpenVipPannel(EVipType::VipShip); }
    // What this visitor gives now.
    static BigInteger RewardOf(EVipType type, const BigInteger& money);
    void Init() override;
    int GetCurrentSortLayer() override;
    void OnClickClaimBtn();  // takes it without a video

private:
    void UpdateUI(EVipType type, const BigInteger& money);
    void OnClickRewardBtn();
    Ref<VIPPanelCom> m_panel;
    EVipType _type = EVipType::VipShip;
    BigInteger _reward;
    bool isReceiveReward = false;
};
