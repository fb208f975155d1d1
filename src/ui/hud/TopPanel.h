#pragma once
// The harbour's top bar: the player's coins and income, their other currencies, and the chapter's stars. A tap on the stars opens the
// missions. Rewards first fly to their counters and are counted when they arrive.
#include "ui/hud/WorldTopBar.h"

class TopPanelCom;

class TopPanel : public WorldTopBar {
public:
    void Init() override;
    // Call it before you close a hint that leads to the missions. Otherwise, the stars would appear for a moment in between.
    void ExpectMissionPanel() { expectsMissionPanel_ = true; }

private:
    void UpdateView() override;
    void UpdateMoney() override;
    void OnWinnings(bool haveLanded);
    Routine WatchBelts();
    void OnStarChange();
    void OnStarAdd();
    void OnMissionShowChange(const EventArgs& args);
    void OnCover(bool isCovered) override;
    void ShowStars();
    void OnTutorialFinish();
    void ShowConstructionPoints();
    bool NeedsHand(bool isAnyFinished) const;
    Ref<TopPanelCom> m_panel;
    Color gain_{1, 1, 1, 1};  // colour of the income while a line runs
    bool isTutorialOpenHand = false, expectsMissionPanel_ = false, isAway_ = false, isDimmed_ = false;
};
