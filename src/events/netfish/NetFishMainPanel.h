#pragma once
// The main panel of net fishing. Between rounds it has the button that starts a round for a ticket, and the menu with upgrades, fish,
// managers and shop. During a round it has only the button that pulls the net.
#include "engine/time/Routine.h"
#include "ui/hud/WorldHud.h"

class BubbleHost;
class NetFishMainPanelCom;

class NetFishMainPanel : public WorldHud {
public:
    NetFishMainPanel();
    ~NetFishMainPanel() override;
    static void ShowSample();
    void Init() override;
    void OnClickUpgradeBtn();

private:
    void Bind();
    void OnSecond() override;
    void VipLogic();
    void ResetVipTime();  // called when a VIP has left
    void RefreshNextFreeTime();
    void RefreshTicket();
    void OnTicketChanged(int value);
    void OnClickStartBtn();
    void ShowRound(bool isPlaying);
    Routine LateFinish();
    void OnTutorialFinish();
    void InitWelcomePack();
    void RefreshTutorialHand();

    Ref<NetFishMainPanelCom> m_panel;
    std::unique_ptr<BubbleHost> m_bubbles;
    float m_vipCd = 30;  // seconds until the next VIP offers pearls
};
