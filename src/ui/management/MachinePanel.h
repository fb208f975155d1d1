#pragma once
// Upgrades one machine or cook's bench: its income and its speed. It also shows what the machine takes and makes, and its manager.
#include "models/UpgradeItemHandler.h"
#include "ui/pieces/WorldSheet.h"

class MachineItem;
class MachinePanelCom;
class ManagerNode;

class MachinePanel : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<UpgradeItemHandler>;
    // types: upgrades whose buttons are pointed out, if they can be pressed.
    static MachinePanel* OpenPanel(Finder* targetFinder, const std::vector<OperationType>& types = {});
    static void ShowSample();
    MachinePanel();
    ~MachinePanel() override;
    void UpdateUI(Finder* targetFinder, const std::vector<OperationType>& types = {});
    void UpdateUI(UpgradeItemHandler& model, const std::vector<OperationType>& types);
    void ShakeManagerNode();  // draws attention to the manager's card
    void Init() override;

private:
    void Step(bool toRight) override;
    void Refresh();
    void ShowProcess(UpgradeItemHandler& model);
    void AddCheatButton();
    void OnClickCheatBtn();
    void OnClickDisMachineLevelUp(const EventArgs& args);
    Ref<MachinePanelCom> m_panel;
    int ClickTimes = 10;                            // taps until the hidden button opens CheatPanel
    std::unique_ptr<MachineItem> m_item1, m_item2;  // rows for the income and the speed
    std::unique_ptr<ManagerNode> m_node;
    Ref<Finder> _targetFinder;
    Ref<UpgradeItemHandler> m_machineModel;
};
