#pragma once
// Builds a house in the village of the market or the restaurant for coins, or a cook's bench for building points.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"
#include "models/BuildPanels.h"

class MarketRoomBuildPanelCom;
struct Wallet;

class MarketRoomBuildPanel : public CFramework::UIObject {
public:
    static void OpenPanel(IMarketRoomBuildPanelModel& model);
    static void ShowSample();
    void Init() override;

private:
    const Wallet& Money() const;
    void Refresh();
    void Build();
    Ref<MarketRoomBuildPanelCom> m_panel;
    Ref<IMarketRoomBuildPanelModel> model;
    BigInteger cost;
};
