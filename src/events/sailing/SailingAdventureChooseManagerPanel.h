#pragma once
// Who sails. Nothing is decided before the player confirms.
#include "framework/ui/UIObject.h"

class SailingAdventureChooseManagerPanelCom;
class SailingAdventureManagerModel;

class SailingAdventureChooseManagerPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
    int GetCanChooseManagerCount() const;  // places that are still free
    int GetTotalEventPointReward() const;  // of the chosen, a minute

private:
    void InitData();
    void AddEvent();
    void UpdateItem();
    void RefreshState();
    void OnClickConfirmBtn();
    void CloseBtnCB();
    Ref<SailingAdventureChooseManagerPanelCom> m_panel;
    std::vector<std::shared_ptr<SailingAdventureManagerModel>> models;
    int maxChooseManagerCount = 0;
};
