#pragma once
// The panel where pearls are spent on four upgrades of net fishing. It also shows the managers, one of whom makes upgrades cheaper. The
// camera moves so that the crab is visible above the panel.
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
