#pragma once
// Builds one thing that stands on the plan: a machine, a wharf, or a building of an event world. Everything it shows comes from the
// thing itself. While the price can't be paid, its button leads to more money.
#include "framework/ui/UIObject.h"
#include "models/BuildPanels.h"

class AdvanceButton;
class MachineModel;
class WharfModel;
class MachineBuildPanelCom;

class MachineBuildPanel : public CFramework::UIObject {
public:
    static void AddMachineBuildPanel(IMachineBuildPanel& model);
    // For who comes from afar: the view moves there first, so that he sees it land. A new line shows where its first machine will stand.
    static void GoAndBuild(MachineModel& machine);
    static void GoAndBuild(WharfModel& wharf);
    static void ShowSample();
    void InitData(IMachineBuildPanel& buildPanelModel);
    void Init() override;
    void Close() override;

private:
    void ShowAquarium(bool isAquarium);
    void Refresh();
    void OnClickBuild();
    void OnClickBuyMoney();
    AdvanceButton& Buy() const;  // the one that shows this kind's prices
    Ref<MachineBuildPanelCom> m_panel;
    Ref<IMachineBuildPanel> _model;
    bool isComplete = false;
};
