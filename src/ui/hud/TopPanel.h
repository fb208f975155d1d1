#pragma once
// The bar at the top: the player's coins with what comes in, all else that he owns, and his chapter's stars, which lead to its missions.
// What is shown to be won flies up first, and counts when it has landed.
#include "ui/hud/WorldTopBar.h"

class TopPanelCom;

class TopPanel : public WorldTopBar {
public:
    void Init() override;
    void ExpectMissionPanel() { isLedToMissions_ = true; }  // a hint closes, and the missions open at once: the stars don't flash up between them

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
    bool isTutorialOpenHand = false, isLedToMissions_ = false, isAway_ = false, isDimmed_ = false;
};
