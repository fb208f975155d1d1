#pragma once
// What a manager's next level still lacks, and its price in gems. Bought, he rises at once.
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
