// The first star's treat: a free chest from the shop, who came out of it, and how managers get better.
#include "core/EvtDispatcher.h"
#include "data/records/PlayerRecordInfo.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/neighbours/IShop.h"
#include "shop/ShopPanel.h"
#include "shop/chests/ChestOpenPanel.h"
#include "tutorial/TutorialMgr.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/dialogs/ResourceNotEnoughPanel.h"

using namespace TutorialWords;

namespace {
void OpenShopDoors() {
    BeginInHarbour();
    if (Ask<IShop>().GetCoupons() == 0) Ask<IShop>().SetCoupons(1);  // in place of a video
    WakeButton("Shop");
    WakeButton("Managers");
}
void OpenChestAnyway() {
    if (!Mgr::uiMgr()->Get<ChestOpenPanel>()) ChestOpenPanel::OpenChest(ChestType::ShopPanel_GUIDE);
    ChestOpenPanel::WaitForGuide();
    TutorialModel::Inst().Set(&TutorialInfo::hasFinishShopTutorial);
}
void LiftLid() { EvtDispatcher::Trigger(Events::OnTutorialOpenChestPanel); }
void CloseShop() { Mgr::uiMgr()->Close<ShopPanel>(); }
void CloseShortage() { Mgr::uiMgr()->Close<ResourceNotEnoughPanel>(); }  // who has spent his stars only looks
bool IsChestGone() { return !Mgr::uiMgr()->Get<ChestOpenPanel>(); }
}  // namespace

const TutorialScript TutorialScripts::shop{
    TutorialType::Shop,
    &TutorialInfo::hasFinishShopTutorial,
    {
        Do(0.1f, &OpenShopDoors),
        Say("TutorialShop1"),
        Tap("Shop"),
        Rest(0.1f),
        Say("TutorialShop2"),
        Rest(0.1f),
        Tap("FreeChest").Closing(&StopHeldButtons),
        Do(0.1f, &OpenChestAnyway),
        Tap("Chest", &LiftLid),
        Do(0.1f, &CloseShop),
        Await(Events::OnRefreshManagerNodeUI).Until(&IsChestGone).Free(),
        Rest(0.2f),
        Say("TutorialShop3").Lingers(0.2f),
        Tap("Managers"),
        Rest(0.1f),
        Tap("FirstManager"),
        Say("TutorialShop4").Lingers(0.2f),
        Tap("RaiseManager"),
        Do(0.1f, &CloseShortage),
        Show("ManagersPost", "TutorialShop5"),
        Say("TutorialShop6"),
    },
    [] { EvtDispatcher::Trigger(Events::OnShopTutorialFinish); },
};
