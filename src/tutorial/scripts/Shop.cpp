// Tutorial of the first star: a free chest from the shop, the manager in it, and how managers are upgraded.
#include "core/EvtDispatcher.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/interfaces/IShop.h"
#include "shop/ShopPanel.h"
#include "shop/chests/ChestOpenPanel.h"
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/dialogs/ResourceNotEnoughPanel.h"
#include "ui/management/ManagerPanel.h"
#include "ui/pieces/ManagerNode.h"

using namespace TutorialWords;

namespace {
void PrepareShop() {
    BeginInHarbour();
    if (Service<IShop>().GetCoupons() == 0) Service<IShop>().SetCoupons(1);  // a coupon that pays for the chest instead of a video
    EnableButton("Shop");
    EnableButton("Managers");
}
void OpenChestAnyway() {
    if (!Mgr::uiMgr()->Get<ChestOpenPanel>()) ChestOpenPanel::OpenChest(ChestType::ShopPanel_GUIDE);
    ChestOpenPanel::WaitForGuide();
}
void LiftLid() { EvtDispatcher::Trigger(Events::OnTutorialOpenChestPanel); }
void CloseShop() { Mgr::uiMgr()->Close<ShopPanel>(); }
// Closes the panel that says what is missing for the upgrade, if it is open.
void CloseShortage() { Mgr::uiMgr()->Close<ResourceNotEnoughPanel>(); }
bool IsChestGone() { return !Mgr::uiMgr()->Get<ChestOpenPanel>(); }

// The button of the first item in the open shop that costs a video.
GameObject* FreeChest() {
    auto* shop = Mgr::uiMgr()->Get<ShopPanel>();
    GameObject* found = nullptr;
    if (!shop || shop->IsLeaving()) return found;
    shop->m_go()->ForSubtree([&](GameObject* widget) {
        if (!found && widget->Name() == "RewardBtn" && widget->ActiveInHierarchy()) found = widget;
        return !found;
    });
    return found;
}
// The card of the first manager that can be upgraded or, if there is none, the first card.
GameObject* FirstManager() {
    auto* panel = Mgr::uiMgr()->Get<ManagerPanel>();
    if (!panel || panel->IsLeaving()) return nullptr;
    GameObject* first = nullptr;
    for (ManagerNodeCom* card : panel->m_go()->GetAllInChildren<ManagerNodeCom>()) {
        if (!first) first = card->Object();
        if (GameObject* sign = card->Object()->Find("RedPoint"); sign && sign->ActiveSelf()) return card->Object();
    }
    return first;
}
const TutorialTargets shopTargets{
    {"Shop", "MainPanel", "Bottom/ShopBtn"},
    {"FreeChest", "ShopPanel", "Root", &FreeChest},
    {"Chest", "ChestOpenPanel", "root/Chest/Picture"},
    {"Managers", "MainPanel", "Bottom/ManagerBtn"},
    {"FirstManager", "ManagerPanel", "Root/List/Content/Row1/ContentLygp/Row1", &FirstManager},
    {"RaiseManager", "DetailsPanel", "Root/LevelUpBtn"},
    {"ManagersPost", "DetailsPanel", "Root/ManagerUseBtn/MachineCard"},
};
}  // namespace

static const Tutorial shop{{
    .type = TutorialType::Shop,
    .flag = &TutorialInfo::hasFinishShopTutorial,
    .order = 1,
    .isDue = [] { return Chapter() == 0 && Stars() >= 1; },
    .isAlreadyKnown = &IsPastFirstChapter,
    .steps = {
        Do(0.1f, &PrepareShop),
        Say("TutorialShop1"),
        Tap("Shop"),
        Wait(0.1f),
        Say("TutorialShop2"),
        Wait(0.1f),
        Tap("FreeChest").OnClose(&StopHeldButtons),
        Do(0.1f, &OpenChestAnyway).CountsAsFinished(),
        Tap("Chest", &LiftLid).FromAbove(),
        Do(0.1f, &CloseShop),
        Await(Events::OnRefreshManagerNodeUI).Until(&IsChestGone).Free(),
        Wait(0.2f),
        Tap("Managers"),
        Wait(0.3f),
        Say("TutorialShop3").StayFor(0.2f),  // about the manager from the chest, whose card the managers' panel shows
        Tap("FirstManager"),
        Say("TutorialShop4").StayFor(0.2f),
        Tap("RaiseManager", &CloseShortage),
        Wait(0.1f),
        Show("ManagersPost", "TutorialShop5"),
        Say("TutorialShop6"),
    },
    .onFinish = [] { EvtDispatcher::Trigger(Events::OnShopTutorialFinish); },
}};
