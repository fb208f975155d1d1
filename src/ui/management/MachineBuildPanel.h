#pragma once
// Builds something, usually after a tap on its building site: a machine, a wharf, or a building of an event world. The title, the price and
// the picture come from the thing's model. If the player can't pay, the button leads to what is missing.
#include "framework/ui/UIObject.h"
#include "models/BuildPanels.h"

class AdvanceButton;
class MachineModel;
class WharfModel;
class MachineBuildPanelCom;

class MachineBuildPanel : public CFramework::UIObject {
public:
    static void AddMachineBuildPanel(IMachineBuildPanel& model);
    // Moves the camera to the building site and opens the panel. For a wharf, the camera shows where the line's first machine will be.
    static void GoAndBuild(MachineModel& machine);
    static void GoAndBuild(WharfModel& wharf);
    static void ShowSample();
    void InitData(IMachineBuildPanel& buildPanelModel);
    void Init() override;
    void Close() override;

private:
    void ShowAquarium(bool isAquarium);
    void ShowPrice();
    void Refresh();
    void OnClickBuild();
    void OnClickBuyMoney();
    AdvanceButton& Buy() const;  // the button that builds; rides have their own
    Ref<MachineBuildPanelCom> m_panel;
    Ref<IMachineBuildPanel> _model;
    bool isComplete = false;
};
