#pragma once
// Upgrades one line of the market: its prices and its space. It also shows the price of a crate, the time of a sale, and the manager.
#include "core/Kinds.h"
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class MarketItem;
class MarketSellPanelCom;

class MarketSellPanel : public WorldSheet {
public:
    static void AddMarketSell(int roomIndex, const std::vector<MarketUpgrade>& types = {});
    // Index of the first line whose space can still be upgraded; 0 if there is none.
    static int RoomWithSpace();
    static void ShowSample();
    MarketSellPanel();
    ~MarketSellPanel() override;
    void Init() override;

private:
    void Step(bool toRight) override;
    void GoTo(int room, bool forward);
    void UpdateUI(const std::vector<MarketUpgrade>& types);
    void Refresh();
    Ref<MarketSellPanelCom> m_panel;
    std::unique_ptr<MarketItem> m_item1, m_item2;  // rows for the prices and the space
    std::unique_ptr<ManagerNode> m_node;
    int roomIndex = -1;
};
