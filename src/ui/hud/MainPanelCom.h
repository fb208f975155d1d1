#pragma once
// The widgets of MainPanel, which the classes around it share.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class UGUIListAdapter;

class MainPanelCom : public PanelView {
    LISTED
public:
    Ref<GameObject> CenterGo, BottomGo, MapRedTip, ActivityLygp;
    Ref<UGUIListAdapter> BuffList, ActivityList;
    Ref<Button> NetFishBtn, VillageBtn, AchieveBtn, OrderBtn, ManagerBtn, ShopBtn;
    void Awake() override;
};
