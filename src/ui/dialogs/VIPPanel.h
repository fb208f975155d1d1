#pragma once
// Offers a VIP's gift in return for a video. The VIP's type decides the amount and the currency.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"
#include "ui/pieces/EVipType.h"

class VIPPanelCom;

class VIPPanel : public CFramework::UIObject {
public:
    static void OpenVipPannel(EVipType type, const BigInteger& money = 0);  // money: the amount, for VIPs that bring their own
    static void ShowSample() { OpenVipPannel(EVipType::VipShip); }
    // The amount that this VIP gives now.
    static BigInteger RewardOf(EVipType type, const BigInteger& money);
    void Init() override;
    int GetCurrentSortLayer() override;
    void OnClickClaimBtn();  // takes the gift without a video

private:
    void UpdateUI(EVipType type, const BigInteger& money);
    void OnClickRewardBtn();
    Ref<VIPPanelCom> m_panel;
    EVipType _type = EVipType::VipShip;
    BigInteger _reward;
    bool isReceiveReward = false;
};
