#pragma once
// A mission of the Christmas event in its list: progress, reward, and a button that opens the panel where the mission can be done, or
// claims the reward. If the mission's line continues, a claimed row slides out, and the next mission is added at the end of the list.
#include "events/christmas/ChristmasMissionModel.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ChristmasMissionItemCom;
class UGUIListAdapter;

class ChristmasMissionItem : public BaseItemAdapter {
public:
    void Init(GameObject* row) override;
    void UpdateView(int at, const ItemValue& param) override;
    void Dispose() override;

private:
    void UpdateView();
    void OnUpdateProgress();
    void OnClickRewardBtn();
    void OnClickRewardBtnDis();
    void ItemAnimation();
    UGUIListAdapter* ListAdapter() const;
    Ref<ChristmasMissionItemCom> m_panel;
    Ref<IChristmasMissionItem> _missionItem;
};
