#pragma once
// A group of managers in a list: the name of their rarity, and a card for each.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ManagerModel;
class ManagerNode;
class UGUIListAdapter;

class ManagerMusterCom : public PanelView {
    LISTED
public:
    Ref<Text> TitleTxt;
    Ref<Image> CardImg;
    Ref<UGUIListAdapter> Content;
    void Awake() override;
};

class ManagerMuster : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a ManagerMusterModel
    ManagerNode* CardOf(const ManagerModel* manager) const;       // none when he isn't in this group

private:
    Ref<ManagerMusterCom> m_panel;
};
