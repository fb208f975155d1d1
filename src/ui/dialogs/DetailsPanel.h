#pragma once
// One manager: where they work, their skills, and the price of their next level. Managers are hired and trained here.
#include "framework/ui/UIObject.h"

class DetailsPanelCom;
class ManagerModel;
class ManagerNode;

class DetailsPanel : public CFramework::UIObject {
public:
    static void AddDetailPanel(ManagerModel& managerModel);
    static void ShowSample();
    DetailsPanel();
    ~DetailsPanel() override;
    void Init() override;
    void Close() override;
    void OnClickLevelUpBtn();

private:
    void Show(ManagerModel& manager);
    void ShowCost(ManagerModel& manager);
    void ShowSkills(ManagerModel& manager);
    void Refresh(const EventArgs& args);
    void Use();
    Ref<DetailsPanelCom> m_panel;
    bool hasUpgraded_ = false;  // true only while an upgrade of the manager updates the panel
    // Whether the last upgrade hired the manager, and only quick taps have followed.
    bool hasJustHired_ = false;
    Ref<ManagerModel> _managerModel;
    std::unique_ptr<ManagerNode> card_;
};
