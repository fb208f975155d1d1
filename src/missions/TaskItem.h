#pragma once
// One mission in the list of missions. Its button claims what is finished, and leads to everything else.
#include "framework/ui/widgets/BaseItemAdapter.h"

class MissionModel;

class TaskItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a MissionModel*

protected:
    virtual bool NeedsHand(const MissionModel& mission) const;  // it is pointed out

private:
    void GetBtnCB();
    Ref<MissionModel> missionModel;
};
