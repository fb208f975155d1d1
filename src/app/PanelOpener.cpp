#include "app/PanelOpener.h"

#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "ui/hud/OfflinePanel.h"

bool PanelOpener::IsOfflinePanelOpen() { return Mgr::uiMgr()->Get<OfflinePanel>(); }

void PanelOpener::AfterOfflinePanel(std::function<void()> action) {
    if (auto* panel = Mgr::uiMgr()->Get<OfflinePanel>()) panel->SetCloseAction(std::move(action));
}

void PanelOpener::OpenOfflinePanel(GameType world, int minutes) {
    auto* panel = Mgr::uiMgr()->Add<OfflinePanel>();
    if (!panel) return;
    panel->SetGameType(world);
    panel->SetData(minutes);
}
