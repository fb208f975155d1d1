#pragma once
// The gift calendar: a gift for each day on which the player opens the game. After the seventh gift it starts again. Missed days don't skip
// a gift. The gift and the mark that it was taken are saved together.
#include "framework/ui/UIObject.h"

class LoginActivityPanelCom;
struct PropInfo;

class LoginActivityPanel : public CFramework::UIObject {
public:
    static void OpenUI(bool isStartOpen);  // `isStartOpen`: whether ActivityManager should open its next panel after this one
    void Init() override;
    void Close() override;

private:
    void UpdateView();
    void ShowDay(int day, int current);
    void ClickClaim();
    void ShowRewards();
    Ref<LoginActivityPanelCom> m_panel;
    std::vector<PropInfo> rewardInfos;  // rewards of the current day
    bool isStartOpen = false, getReward = false;
};
