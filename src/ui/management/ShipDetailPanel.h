#pragma once
// Upgrades the ship of one wharf: its catch and its speed. The camera follows the ship.
#include "models/BuildPanels.h"
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class ShipDetailItem;
class ShipDetailPanelCom;

enum class ItemType { FishAmount, Speed };

class ShipDetailPanel : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<IShipDetailPanelModel>;
    // types: upgrades whose buttons are pointed out. Nothing opens if the wharf isn't in the scene.
    static void OpenPanel(IShipDetailPanelModel& model, const std::vector<ItemType>& types = {});
    static void ShowSample();
    ShipDetailPanel();
    ~ShipDetailPanel() override;
    void Init() override;
    void UpdateUI(IShipDetailPanelModel& model, const std::vector<ItemType>& types);

private:
    void Step(bool toRight) override;
    void Show(Finder& finder, const std::vector<ItemType>& types);
    void OnUpdateUI();
    Ref<ShipDetailPanelCom> m_panel;
    Ref<IShipDetailPanelModel> _model;
    Ref<Finder> _targetFinder;
    std::unique_ptr<ShipDetailItem> m_item1, m_item2;  // rows for the catch and the speed
    std::unique_ptr<ManagerNode> m_node;
};
