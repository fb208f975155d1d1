#pragma once
// A group of managers in a list: the name of their rarity, and a card for each.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

class ManagerModel;
class ManagerNode;

class ManagerMusterCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "TopLyel/Title"};
    Part<Image> CardImg{this, "TopLyel/Icon"};
    Part<UGUIListAdapter> Content{this, "ContentLygp"};
};

class ManagerMuster : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: a ManagerMusterModel
    ManagerNode* CardOf(const ManagerModel* manager) const;       // null if this group doesn't show the manager

private:
    Ref<ManagerMusterCom> m_panel;
};
