#include "ui/pieces/OpensPanel.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"

FIELDS_OF(OpensPanel, Component, panel_)

void OpensPanel::Awake() {
    if (!panel_.empty()) Need<Button>(Object())->OnClick().Add({this, [this] { Open(panel_); }});
}

void OpensPanel::Open(const std::string& panel) {
    if (const CFramework::PanelClass* known = CFramework::FindPanel(panel)) Mgr::uiMgr()->Add(*known, true);
    else Log::Error("there is no panel {}", panel);
}
