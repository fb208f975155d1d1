#pragma once
// Upgrades one machine: what it earns and how fast it works, a level at a time. The camera stays with the machine, and the
// panel follows when the player steps on to the next one.
#include "framework/ui/UIObject.h"
#include "models/UpgradeItemHandler.h"

class MachineItem;
class MachinePanelCom;

class MachinePanel : public CFramework::UIObject {
public:
    using Finder = ICameraTargetFinder<UpgradeItemHandler>;
    static MachinePanel* OpenPanel(Finder* targetFinder);
    static void ShowSample();
    MachinePanel();
    ~MachinePanel() override;
    void UpdateUI(Finder* targetFinder);
    void Init() override;
    void Close() override;

private:
    void Refresh();
    void SlideOut();
    Ref<MachinePanelCom> m_panel;
    std::unique_ptr<MachineItem> m_item1, m_item2;  // income, speed
    Ref<UpgradeItemHandler> m_machineModel;
};
