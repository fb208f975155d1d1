#pragma once
// A manager's card: in lists, on panels, and for rewards. The template is ManagerNode. A list uses this class for its rows; a panel creates
// one for the card in its template:
//
//     m_node = std::make_unique<ManagerNode>(m_panel->ManagerNode.Get());
//     m_node->MachinePanelShow(model->GetManager(), true);
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ManagerModel;

class ManagerNodeCom : public PanelView {
    REFLECTED
public:
    Part<Image> ManagerNodeImg{this, "."};
    Part<Image> ManagerIconImg{this, "ManagerIcon"};
    Part<Image> Manager{this, "ManagerIcon/Window/Manager"};
    Part<Image> LevelImg{this, "ManagerIcon/Level/LevelImg"};
    Part<Image> LevelLock{this, "ManagerIcon/Level/LevelLock"};
    Part<Image> CardImg{this, "Cards/Icon"};
    Part<Image> WorkplaceImg{this, "ManagerIcon/Post/Icon"};
    Part<Text> Name{this, "Name"};
    Part<Text> LevelTextTxt{this, "ManagerIcon/Level/LevelText"};
    Part<Text> ProgressTxt{this, "Cards/Progress"};
    Ref<GameObject> SkillInfo;  // null, because no template has this object
    Part<GameObject> AddInfoBg{this, "AddInfoBg"};
    Part<GameObject> AddInfo{this, "AddInfoBg/AddInfo"};
    Part<GameObject> RedPoint{this, "RedPoint"};
    void Awake() override;
};

class ManagerNode : public BaseItemAdapter {
public:
    ManagerNode() = default;
    explicit ManagerNode(GameObject* card) { Init(card); }
    // Opens a manager's DetailsPanel. That panel sets this pointer, because ui/pieces doesn't include ui/dialogs.
    static inline void (*OpenDetails)(ManagerModel& manager) = nullptr;

    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;       // for lists; param: a ManagerModel*
    void MachinePanelShow(ManagerModel* manager, bool isShowAddInfo);  // isShowAddInfo: shows a hired manager's bonus instead of the cards
    void ShowView(ManagerModel* manager);                              // for rewards: in colour even if the manager isn't hired; ignores taps
    // Shows the manager's workplace in the card's corner. picture: its sprite; empty for none.
    void ShowWorkplace(const std::string& picture);
    void OnClickItem() override;
    void ShakeButton();
    void ShowSkillInfo(bool isShown);
    void HideUnlockNode() { canTouch = false; }

private:
    void ShowCard(ManagerModel& manager, bool isUnlocked);
    void ShowCards(bool isReward);
    void ShowFirstSkill();
    void ShowBonus(bool isShown);
    Ref<ManagerNodeCom> m_panel;
    Ref<ManagerModel> _managerModel;
};
