#pragma once
// Offers a VIP's gift in return for a video. The currency and the amount depend on the VIP's type.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"
#include "ui/pieces/EVipType.h"

class VIPPanelCom;

class VIPPanel : public CFramework::UIObject {
public:
    static void OpenVipPannel(EVipType type, const BigInteger& money = 0);  // money: only for the helicopter, the value of its crates
    static void ShowSample() { OpenVipPannel(EVipType::VipShip); }
    // The amount that a VIP of this type gives now.
    static BigInteger RewardOf(EVipType type, const BigInteger& money);
    void Init() override;
    int GetCurrentSortLayer() override;
    void OnClickClaimBtn();  // takes the gift without a video; only tests call it

private:
    void UpdateUI(EVipType type, const BigInteger& money);
    void OnClickRewardBtn();
    Ref<VIPPanelCom> m_panel;
    EVipType _type = EVipType::VipShip;
    BigInteger _reward;
    bool isReceiveReward = false;
};
