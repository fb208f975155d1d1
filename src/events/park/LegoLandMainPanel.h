#pragma once
// The screen of the theme park. The button in the middle of its menu rolls the dice. While the board plays, all buttons are locked.
#include "engine/time/Routine.h"
#include "ui/hud/WorldHud.h"

class BubbleHost;
class CanUnlockTip;
class LegoLandMainPanelCom;
class UnlockTours;

class LegoLandMainPanel : public WorldHud {
public:
    LegoLandMainPanel();
    ~LegoLandMainPanel() override;
    void Init() override;
    void OnChangeMainPanelMask(bool isOn) override;  // locks the panel if `isOn`, and always while the board plays
    void RefreshTutorialHand();
    CanUnlockTip* GetUnlockTipCom() const;  // the newest marker for a ride that can be opened, or null

protected:
    void OnSecond() override;
    bool IsOver() override;
    void OnReturn(bool isForced) override;

private:
    void OnStart();
    void OnDiceThrowTimesChanged(int value);
    void InitWelcomePack();
    void InitTycoonPack();
    void InitRemainReward();
    void OnTokenNextReward(int magnification);  // factor of the next reward; below 2 the badge disappears
    void OnLegoLandShowDiceReward(bool show);
    Routine RaiseTip(int magnification);
    void ShowNextReward(bool show);
    void WriteNextReward();
    void PlaceRightMenu(bool isFolded, float seconds);
    Ref<LegoLandMainPanelCom> m_panel;
    std::unique_ptr<BubbleHost> bubbles_;
    std::unique_ptr<UnlockTours> tours_;
    Routine tip_;
};
