#pragma once
// Upgrades a house in the village of the market or the restaurant: how much its people buy, and how soon the next ones come.
#include "models/MarketModel.h"
#include "ui/pieces/WorldSheet.h"

class MarketRoomItem;
class MarketRoomPanelCom;

enum class MarketRoomType { Count, Time };

class MarketRoomPanel : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<MarketRoomModel>;
    static void AddMarketRoom(Finder& finder, const std::vector<MarketRoomType>& types = {});
    static void ShowSample();
    MarketRoomPanel();
    ~MarketRoomPanel() override;
    void Init() override;

private:
    void Step(bool toRight) override;
    void ShowHouse(Finder& finder, const std::vector<MarketRoomType>& types);
    void Show(MarketRoomModel& house, const std::vector<MarketRoomType>& types);
    void Refresh();
    Ref<MarketRoomPanelCom> m_panel;
    std::unique_ptr<MarketRoomItem> m_item1, m_item2;  // rows for the demand and the interval
    Ref<MarketRoomModel> m_roomModel;
    Ref<Finder> _finder;
};
