#pragma once
// A task of the Christmas event in its list: how far it is, what it pays, and the way there or the reward.
#include "events/christmas/ChristmasMissionModel.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ChristmasMissionItem : public BaseItemAdapter {
public:
    void Init(GameObject* row) override;
    void UpdateView(int at, const ItemValue& param) override;

private:
    void OnClickRewardBtn();
    void OnClickRewardBtnDis();
    Ref<ChristmasMissionModel> task_;
};
