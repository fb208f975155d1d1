#pragma once
// The widgets of MainPanel.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

class MainPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> CenterGo{this, "Center"};
    Part<GameObject> BottomGo{this, "Bottom"};
    Part<GameObject> MapRedTip{this, "Center/ActivityListLygp/MapBtn/MapRedTip"};
    Part<GameObject> ActivityLygp{this, "Center/ActivityLygp"};
    Part<UGUIListAdapter> BuffList{this, "Center/BuffListLygp"};
    Part<UGUIListAdapter> ActivityList{this, "Center/ActivityListLygp/ActivityList"};
    Part<Button> NetFishBtn{this, "Center/LeftMenuLygp/NetFishBtn"};
    Part<Button> VillageBtn{this, "Center/RightMenuLygp/VillageBtn"};
    Part<Button> AchieveBtn{this, "Bottom/AchieveBtn"};
    Part<Button> OrderBtn{this, "Bottom/OrderBtn"};
    Part<Button> ManagerBtn{this, "Bottom/ManagerBtn"};
    Part<Button> ShopBtn{this, "Bottom/ShopBtn"};
};
