#pragma once
// Where pearls go: four upgrades of the net, and the managers who make them cheaper. The crab who knits the nets watches from above.
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class NetFishUpgradeItem;
class NetFishUpgradePanelCom;

class NetFishUpgradePanel : public WorldSheet {
public:
    NetFishUpgradePanel();
    ~NetFishUpgradePanel() override;
    void Init() override;

private:
    void UpdateView();
    void UpdateManager();
    Ref<NetFishUpgradePanelCom> m_panel;
    std::vector<std::unique_ptr<NetFishUpgradeItem>> rows_;
    std::vector<std::unique_ptr<ManagerNode>> _managerNodes;
};
