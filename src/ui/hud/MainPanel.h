#pragma once
// The harbour's main panel, below all others: the menus, the entrances to other worlds, the current order, temporary offers, and bubbles
// above the world.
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
    static void ShowSample();  // shows the panel with many of its temporary buttons
    void Init() override;

    BuffOffers& Buffs() { return *m_buffs; }
    VipArrivals& GetVipArrivals() { return *m_vipArrivals; }
    void ChangeTopPanelShow(bool isShown);  // shows or hides the menus at the sides and the bottom

private:
    void Bind();
    void OnFrame() override;
    void OnSecond() override;
    void OnCovered() override;
    void OnReturn(bool isForced) override;
    void OnStarAdd();
    void CheckNeedStarChangeBtn();  // shows the buttons of the town and the lagoon when available
    void UpdateUI();                // marks the map if a chapter can be opened
    void OnTutorialFinish();
    void ShowSale();
    void CheckClock();  // notices sales, events and new days during the game
    void FlyToRecipes(const EventArgs& args);

    Ref<MainPanelCom> m_panel;
    std::unique_ptr<BubbleHost> m_bubbles;
    std::unique_ptr<BuffOffers> m_buffs;
    std::unique_ptr<VipArrivals> m_vipArrivals;
    std::unique_ptr<TimedOffers> m_timedOffers;
    std::unique_ptr<UnlockTours> m_tours;
    int interAdSecTimer = 0, secondsSinceCheck_ = 0;
};
