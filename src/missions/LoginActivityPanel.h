#pragma once
// A gift for each day on which the player comes back: seven, and then from the first one on. Days away skip none.
// The gift and its mark are stored together.
#include "framework/ui/UIObject.h"

class LoginActivityPanelCom;
struct PropInfo;

class LoginActivityPanel : public CFramework::UIObject {
public:
    static void OpenUI(bool isStartOpen);  // as one of the greetings: the next one follows when it closes
    void Init() override;
    void Close() override;

private:
    void UpdateView();
    void ShowDay(int day, int current);
    void ClickClaim();
    void ShowRewards();
    Ref<LoginActivityPanelCom> m_panel;
    std::vector<PropInfo> rewardInfos;  // today's
    bool isStartOpen = false, getReward = false;
};
