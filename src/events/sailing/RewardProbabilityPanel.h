#pragma once
// What a choice with an unknown prize may bring, and how likely it is.
#include "events/sailing/SailingEventModel.h"
#include "framework/ui/UIObject.h"

class RewardProbabilityPanel : public CFramework::UIObject {
public:
    static void OpenPanel(const SailingOptionModel& model);
    static void ShowSample();
    void Init() override;
};
