#pragma once
// The possible rewards of a choice with an unknown prize, and their chances.
#include "events/sailing/SailingOptionModel.h"
#include "framework/ui/UIObject.h"

class RewardProbabilityPanelCom;

class RewardProbabilityPanel : public CFramework::UIObject {
public:
    static void OpenPanel(const SailingOptionModel& model);
    static void ShowSample();
    void Init() override;

private:
    void InitData(const SailingOptionModel& model);
    void AddEvent();
    void CloseBtnCB();
    Ref<RewardProbabilityPanelCom> m_panel;
};
