#pragma once
// The button that doubles a world's income for a video, with the time that is left. The template RevenueNode has it, and any button of a menu
// can, with a "Capsule" for the time.
#include "engine/ui/Widget.h"

class RevenueNodeCom : public Component {
    LISTED
public:
    void OnEnable() override;

private:
    Routine Tick();
    void RefreshDoubleRevenue();
    void OnClickDoubleRevenueBtn();
    bool wasDoubled_ = false;
};
