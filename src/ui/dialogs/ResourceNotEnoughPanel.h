#pragma once
// Shows what is missing for a manager's next level, and what that costs in gems. Buying it upgrades the manager immediately.
#include "framework/ui/UIObject.h"

class ManagerModel;
class ResourceNotEnoughPanelCom;

class ResourceNotEnoughPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
    void SetManager(ManagerModel& manager);

private:
    void Calculate();
    void OnClickBuyBtn();
    void JumpToCards();
    void JumpToGems();
    Ref<ResourceNotEnoughPanelCom> m_panel;
    Ref<ManagerModel> manager_;
    int GapCard = 0, CoinGap = 0, needGem = 0;
};
