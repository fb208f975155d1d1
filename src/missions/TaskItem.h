#pragma once
// One mission in the list of tasks. Its button claims what is finished, and leads to everything else.
#include "framework/ui/widgets/BaseItemAdapter.h"

class MissionModel;
class UGUIListAdapter;

class TaskItem : public BaseItemAdapter {
public:
    // Those that stood elsewhere in the list move to their new places, and new ones fade in.
    static void ShowAll(UGUIListAdapter& list, const std::vector<MissionModel*>& missions);
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a MissionModel*

protected:
    virtual bool NeedsHand(const MissionModel& mission) const;  // it is pointed out

private:
    void GetBtnCB();
    Ref<MissionModel> missionModel;
};
