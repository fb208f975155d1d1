#pragma once
// The bar at the top: the player's coins with what comes in, all else that he owns, and his chapter's stars, which lead to its tasks.
// What is shown to be won flies up first, and counts when it has landed.
#include "framework/ui/UIObject.h"

class CanvasGroup;
class TopPanelCom;

class TopPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9600; }
    void Init() override;
    void ChangeTopPanelShow(bool isShown);
    void StayAsideForTasks() { isLedToTasks_ = true; }  // a hint closes, and the tasks open at once: the stars don't flash up between them

private:
    void BindButtons();
    void UpdateView();
    void UpdateMoney();
    void FitMoney();
    void UpdateGems();
    void UpdateCurrency(const EventArgs& args);
    void OnGetManagerCards();
    void OnStarChange();
    void OnStarAdd();
    void OnMissionShowChange(const EventArgs& args);
    void OnMoveMainNode(const EventArgs& args);
    void OnForceMoveMainNode();
    void ShowStars();
    void OnTutorialFinish();
    void ShowConstructionPoints();
    bool NeedsHand(bool isAnyFinished) const;
    Ref<TopPanelCom> m_panel;
    bool isTutorialOpenHand = false, _isFirstOpenPanel = true, isLedToTasks_ = false, isAway_ = false, isDimmed_ = false;
};
