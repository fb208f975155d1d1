#pragma once
// Builds one thing that stands on the plan: a machine or a wharf. Everything it shows comes from the thing itself.
#include "framework/ui/UIObject.h"
#include "models/BuildPanels.h"

class MachineBuildPanelCom;

class MachineBuildPanel : public CFramework::UIObject {
public:
    static void AddMachineBuildPanel(IMachineBuildPanel& model);
    static void ShowSample();
    void InitData(IMachineBuildPanel& buildPanelModel);
    void Init() override;
    void Close() override;

private:
    void Refresh();
    void OnClickBuild();
    Ref<MachineBuildPanelCom> m_panel;
    Ref<IMachineBuildPanel> _model;
    bool isComplete = false;
};
