#pragma once
// The list of all houses in the town, built or not.
#include "framework/ui/UIObject.h"

class TownBuildingsFullPanelCom;

class TownBuildingsFullPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;

private:
    void UpdateView();
    Ref<TownBuildingsFullPanelCom> m_panel;
};
