#pragma once
// The card of a manager, wherever one is shown: in lists, as the one who serves a machine or a ship, or as a reward. The template
// is ManagerNode; a list takes the class as its row, a panel makes one over the card in its template:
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
    Part<Image> PostImg{this, "ManagerIcon/Post/Icon"};
    Part<Text> Name{this, "Name"};
    Part<Text> LevelTextTxt{this, "ManagerIcon/Level/LevelText"};
    Part<Text> ProgressTxt{this, "Cards/Progress"};
    Ref<GameObject> SkillInfo;  // a card may lack the line with its first skill
    Part<GameObject> AddInfoBg{this, "AddInfoBg"};
    Part<GameObject> AddInfo{this, "AddInfoBg/AddInfo"};
    Part<GameObject> RedPoint{this, "RedPoint"};
    void Awake() override;
};

class ManagerNode : public BaseItemAdapter {
public:
    ManagerNode() = default;
    explicit ManagerNode(GameObject* card) { Init(card); }
    // The details dialog names itself here.
    static inline void (*OpenDetails)(ManagerModel& manager) = nullptr;

    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;             // in a list: a ManagerModel*
    void MachinePanelShow(ManagerModel* manager, bool isShowAddInfo);       // with what he brings, if asked for
    void ShowView(ManagerModel* manager);                                   // as a reward: unlocked, not to be tapped
    void ShowPost(const std::string& picture);                              // what he works at, on the card's corner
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
