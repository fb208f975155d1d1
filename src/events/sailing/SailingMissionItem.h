#pragma once
// A mission of the sailing adventure in its list.
#include "events/sailing/SailingMissionModel.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class SailingMissionItem : public BaseItemAdapter {
public:
    void Init(GameObject* row) override;
    void UpdateView(int at, const ItemValue& param) override;

private:
    void OnClickClaim();
    Ref<SailingMissionModel> m_missionModel;
};
