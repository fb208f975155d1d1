#pragma once
// The screen of the theme park. In the middle of its menu stands the button that throws the dice; while the board plays, all else rests.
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
    void OnChangeMainPanelMask(bool isOn) override;  // the board plays, or the camera shows something
    void RefreshTutorialHand();
    CanUnlockTip* GetUnlockTipCom() const;  // the last one that points at something to build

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
    void OnTokenNextReward(int magnification);  // 0: it is over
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
