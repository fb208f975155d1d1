#pragma once
// The screen of the main game, below all others: its menus, the way to other worlds, the order on its way, what passes and what is
// pinned over the world.
#include "ui/hud/WorldHud.h"

class BubbleHost;
class BuffOffers;
class MainPanelCom;
class TimedOffers;
class UnlockTours;
class VipArrivals;

class MainPanel : public WorldHud {
public:
    MainPanel();
    ~MainPanel() override;
    static void ShowSample();  // with all that can stand here at once
    void Init() override;

    BuffOffers& Buffs() { return *m_buffs; }
    VipArrivals& GetVipArrivals() { return *m_vipArrivals; }
    void ChangeTopPanelShow(bool isShown);  // the menus at the sides and below

private:
    void Bind();
    void OnFrame() override;
    void OnSecond() override;
    void OnCovered() override;
    void OnReturn(bool isForced) override;
    void OnStarAdd();
    void CheckNeedStarChangeBtn();  // worlds that the player has earned
    void UpdateUI();                // whether a chapter can be opened
    void OnTutorialFinish();
    void ShowSale();
    void CheckClock();             // players leave the game open for days
    void FlyToRecipes(const EventArgs& args);

    Ref<MainPanelCom> m_panel;
    std::unique_ptr<BubbleHost> m_bubbles;
    std::unique_ptr<BuffOffers> m_buffs;
    std::unique_ptr<VipArrivals> m_vipArrivals;
    std::unique_ptr<TimedOffers> m_timedOffers;
    std::unique_ptr<UnlockTours> m_tours;
    int interAdSecTimer = 0, secondsSinceCheck_ = 0;
};
