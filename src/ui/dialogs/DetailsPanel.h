#pragma once
// One manager in full: where he works, what he can do, and what his next level costs. He is hired and trained here.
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
    bool hasRisen_ = false;      // this very moment
    bool hasJustHired_ = false;  // and hasn't paused since
    Ref<ManagerModel> _managerModel;
    std::unique_ptr<ManagerNode> card_;
};
