#include "ui/pieces/WaitingPanel.h"

#include "framework/ui/Panel.h"

PANEL(WaitingPanel)

int WaitingPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::WaitingPanel); }

void WaitingPanel::Init() {
    canBack = false;
    Mgr::uiMgr()->AddMask(this);
}
