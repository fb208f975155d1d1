#pragma once
// The market's warehouse: how many crates a forklift and a porter carry at a time, how full it is, and its stock of each seafood.
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class MarketWareHouseNodeCom;
class MarketWareHousePanelCom;

class MarketWareHousePanel : public WorldSheet {
public:
    static void AddMarketWareHouse();
    static void ShowSample() { AddMarketWareHouse(); }
    MarketWareHousePanel();
    ~MarketWareHousePanel() override;
    void Init() override;

private:
    void AddNodes();
    void UpdateUI();
    void ShowStock();
    void OnMarketCasesCountChange();
    Ref<MarketWareHousePanelCom> m_panel;
    std::vector<Ref<MarketWareHouseNodeCom>> nodeComs;
    std::unique_ptr<ManagerNode> m_node;
};
