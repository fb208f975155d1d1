#pragma once
// A mission of the Christmas event in its list: how far it is, what it pays, and the way there or the reward. Once that is claimed the row makes
// room, and the next mission of its line comes at the end of the list.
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
