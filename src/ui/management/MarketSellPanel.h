#pragma once
// One selling room of the market: what a crate brings there, how long a sale takes, who sells, and upgrades of its prices and its space.
#include "core/Kinds.h"
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class MarketItem;
class MarketSellPanelCom;

class MarketSellPanel : public WorldSheet {
public:
    static void AddMarketSell(int roomIndex, const std::vector<MarketUpgrade>& types = {});
    static int RoomWithSpace();  // the first whose shelves can still grow
    static void ShowSample();
    MarketSellPanel();
    ~MarketSellPanel() override;
    void Init() override;

private:
    static int Rooms();
    void Step(bool forward) override;
    void GoTo(int room, bool forward);
    void UpdateUI(const std::vector<MarketUpgrade>& types);
    void Refresh();
    Ref<MarketSellPanelCom> m_panel;
    std::unique_ptr<MarketItem> m_item1, m_item2;  // prices, space
    std::unique_ptr<ManagerNode> m_node;
    int roomIndex = -1;
};
