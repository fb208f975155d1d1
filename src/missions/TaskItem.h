#pragma once
// A row in a list of missions. Its button claims a finished mission, or leads to the panel or place where the player can make progress with it.
#include "framework/ui/widgets/BaseItemAdapter.h"

class MissionModel;

class TaskItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: a MissionModel*

protected:
    virtual bool NeedsHand(const MissionModel& mission) const;  // whether a hand points at the mission

private:
    void GetBtnCB();
    Ref<MissionModel> missionModel;
};
