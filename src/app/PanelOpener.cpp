#include "app/PanelOpener.h"

#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "missions/TaskRewardPanel.h"
#include "shop/chests/ChestOpenPanel.h"
#include "ui/hud/OfflinePanel.h"

void PanelOpener::OpenStarReward(const std::vector<PropInfo>& rewards, int star) { TaskRewardPanel::OpenPanel(rewards, star); }
void PanelOpener::OpenChest(ChestType type) { ChestOpenPanel::OpenChest(type); }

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

// Without a curtain between the worlds the next one simply comes.
void PanelOpener::OpenSceneChange(const std::string&, const std::string&) { Mgr::sceneMgr()->ChangeTo(AppStatic().GameType, {}); }
