#pragma once
// A gift for each day on which the player comes back, seven in a row. The gift and its mark are stored together.
#include "framework/ui/UIObject.h"

class LoginActivityPanelCom;
struct PropInfo;

class LoginActivityPanel : public CFramework::UIObject {
public:
    void Init() override;

private:
    void UpdateView();
    void ShowDay(int day, int current);
    void ClickClaim();
    Ref<LoginActivityPanelCom> m_panel;
    std::vector<PropInfo> rewardInfos;  // today's
};
