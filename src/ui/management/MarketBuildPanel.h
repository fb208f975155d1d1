#pragma once
// The construction of the market or the restaurant, which takes real time. The panel shows the remaining time, shortens it for videos, and
// finishes the work for gems. Players never see BuildBtn, which would start the work, because the work begins before they can open the panel.
#include "engine/numbers/BigInteger.h"
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"
#include "models/BuildPanels.h"

class MarketBuildPanelCom;

class MarketBuildPanel : public CFramework::UIObject {
public:
    static void OpenMarket(IBuildPanelModel& model);
    static void ShowSample();
    void Init() override;

private:
    Routine Watch();  // updates the remaining time once a second
    void Refresh();
    void ShowProgress();
    void Build();
    void FinishForGems();
    Ref<MarketBuildPanelCom> m_panel;
    Ref<IBuildPanelModel> m_model;
    BigInteger _costMoney;
    int _costGem = 0;
};
