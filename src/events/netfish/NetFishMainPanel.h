#pragma once
// The screen of the net fishing world. Between rounds a ticket starts the next one and the menu leads to upgrades, fish, managers and
// shop; during a round there is only the net to pull.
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
    void ResetVipTime();  // somebody has just left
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
    float m_vipCd = 30;  // seconds until somebody offers pearls
};
