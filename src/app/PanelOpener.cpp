#include "app/PanelOpener.h"

#include "engine/data/EnumNames.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/CloudPanel.h"
#include "missions/TaskRewardPanel.h"
#include "missions/events/EventScheduler.h"
#include "models/Texts.h"
#include "shop/chests/ChestOpenPanel.h"
#include "ui/dialogs/ActivityManager.h"
#include "ui/dialogs/GetNewGemPanel.h"
#include "ui/dialogs/GetPropsPanel.h"
#include "ui/dialogs/LoadingPanel.h"
#include "ui/dialogs/MoneyPanel.h"
#include "ui/dialogs/OfflinePanel.h"
#include "ui/dialogs/SceneQuickChangePanel.h"

void PanelOpener::OpenCompensation(BugCompensateType type) { MoneyPanel::AddMoneyPanel(type); }
void PanelOpener::ShowProps(const std::vector<PropInfo>& props, const std::string& title) { GetPropsPanel::OpenUI(props, true, title, {}); }

void PanelOpener::ShowNewProp(int prop, int count) { GetNewGemPanel::OpenPanel(ePropId(prop), count, false); }
void PanelOpener::ShowNewManager(const std::string& title, ManagerModel* manager) {
    GetNewGemPanel::OpenPanel(GetNewGemPanel::NewGemPanelData::GetNewItemUnlockPanelData(title, manager));
}

void PanelOpener::OpenStarReward(const std::vector<PropInfo>& rewards, int star) { TaskRewardPanel::OpenPanel(rewards, star); }
void PanelOpener::OfferCoins() { MoneyPanel::AddMoneyPanel(); }
void PanelOpener::OpenChest(ChestType type) { ChestOpenPanel::OpenChest(type); }

bool PanelOpener::TopLayerIsMainPanel() { return Mgr::uiMgr()->TopLayerIsMainPanel(); }
bool PanelOpener::IsPrizeOpen() { return Mgr::uiMgr()->Get<ChestOpenPanel>() || Mgr::uiMgr()->Get<GetPropsPanel>(); }
bool PanelOpener::IsLoadingScreenShown() {
    auto covers = [](const CFramework::UIObject* panel) { return panel && !panel->IsLeaving(); };
    return covers(Mgr::uiMgr()->Get<CloudPanel>()) || covers(Mgr::uiMgr()->Get<SceneQuickChangePanel>()) || covers(Mgr::uiMgr()->Get<LoadingPanel>());
}
bool PanelOpener::IsOfflinePanelOpen() { return Mgr::uiMgr()->Get<OfflinePanel>(); }

void PanelOpener::AfterOfflinePanel(std::function<void()> action) {
    if (auto* panel = Mgr::uiMgr()->Get<OfflinePanel>()) panel->SetCloseAction(std::move(action));
}

void PanelOpener::OpenOfflinePanel(GameType world, int minutes) {
    if (world != GameType::Normal && EventScheduler::Inst().IsClosed(world)) return;
    auto* panel = Mgr::uiMgr()->Add<OfflinePanel>();
    if (!panel) return;
    panel->SetGameType(world);
    panel->SetData(minutes);
}

void PanelOpener::StartPopUps() { ActivityManager::Inst().InspectActivity(); }

void PanelOpener::OpenSceneChange(const std::string& title, const std::string& picture, const std::string& nameKey) {
    SceneQuickChangePanel::OpenPanel({title, picture, Localized(nameKey), fmt::format("SceneChangePanel/ribbon_{}", EnumName(AppStatic().GameType))});
}
