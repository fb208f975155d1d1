#pragma once
// A row of the sailing adventure's missions.
#include "events/sailing/SailingMissionModel.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class SailingMissionItemCom;

class SailingMissionItem : public BaseItemAdapter {
public:
    void Init(GameObject* row) override;
    void UpdateView(int at, const ItemValue& param) override;
    void ShowHand(bool isShown);

private:
    void OnClickClaim();
    Ref<SailingMissionItemCom> m_panel;
    Ref<SailingMissionModel> m_missionModel;
};
