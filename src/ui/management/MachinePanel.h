#pragma once
// Raises one machine or cooking bench: what it earns and how fast it works, a level at a time. It also shows what goes in, what comes
// out, and who serves it.
#include "models/UpgradeItemHandler.h"
#include "ui/pieces/WorldSheet.h"

class MachineItem;
class MachinePanelCom;
class ManagerNode;

class MachinePanel : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<UpgradeItemHandler>;
    // The buttons of the named kinds are pointed out, if they can be pressed.
    static MachinePanel* OpenPanel(Finder* targetFinder, const std::vector<OperationType>& types = {});
    static void ShowSample();
    MachinePanel();
    ~MachinePanel() override;
    void UpdateUI(Finder* targetFinder, const std::vector<OperationType>& types = {});
    void UpdateUI(UpgradeItemHandler& model, const std::vector<OperationType>& types);
    void ShakeManagerNode();  // the card of who serves it
    void Init() override;

private:
    void Step(bool forward) override;
    void Refresh();
    void ShowProcess(UpgradeItemHandler& model);
    void AddCheatButton();
    void OnClickCheatBtn();
    void OnClickDisMachineLevelUp(const EventArgs& args);
    void ShowIncome();
    Ref<MachinePanelCom> m_panel;
    int ClickTimes = 10;  // until the hidden button opens something
    std::unique_ptr<MachineItem> m_item1, m_item2;  // income, speed
    std::unique_ptr<ManagerNode> m_node;
    Ref<Finder> _targetFinder;
    Ref<UpgradeItemHandler> m_machineModel;
};
