#pragma once
// Who sails. Nothing is decided before the player confirms.
#include "framework/ui/UIObject.h"

class ManagerModel;
class SailingAdventureChooseManagerPanelCom;

class SailingAdventureChooseManagerPanel : public CFramework::UIObject {
public:
    static void AddPanel();
    static void ShowSample();
    void Init() override;
    void Choose(ManagerModel& manager);  // or let him stay
    bool IsChosen(const ManagerModel& manager) const;

private:
    int GetCanChooseManagerCount() const;
    void RefreshState();
    void OnClickConfirmBtn();
    Ref<SailingAdventureChooseManagerPanelCom> m_panel;
    std::vector<ManagerModel*> models, chosen_;
    int maxChooseManagerCount = 0;
};
