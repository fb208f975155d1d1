#pragma once
// Who sails. Each choice counts at once, however the player leaves.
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
    void OnChoose();
    void OnClickConfirmBtn();
    void CloseBtnCB();
    Ref<SailingAdventureChooseManagerPanelCom> m_panel;
    std::vector<std::shared_ptr<SailingAdventureManagerModel>> models;
    int maxChooseManagerCount = 0;
};
