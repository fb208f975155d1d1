#pragma once
// The panel where the player chooses the managers who sail. Each choice takes effect immediately, so it doesn't matter how the panel is closed.
#include "framework/ui/UIObject.h"

class SailingAdventureChooseManagerPanelCom;
class SailingAdventureManagerModel;

class SailingAdventureChooseManagerPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
    int GetCanChooseManagerCount() const;  // number of free places on the ship
    int GetTotalEventPointReward() const;  // points per minute of all chosen managers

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
