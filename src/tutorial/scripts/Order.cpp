// Tutorial of the first order: the player accepts it at the desk, porters load the truck, and the order is paid.
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/OrderPanel.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "world/logistics/TruckCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/production/SplineInitCom.h"

using namespace TutorialWords;

namespace {
WareHouseCom* Warehouse() { return SplineInitCom::inst() ? SplineInitCom::inst()->Object()->GetInChildren<WareHouseCom>() : nullptr; }
void ShowTruck() {
    BeginInHarbour();
    KeepBeltRunning();  // the order may need crates that aren't in the warehouse yet
    ZoomOut();
    LookAt("TruckPlace");
    if (WareHouseCom* warehouse = Warehouse()) warehouse->truck()->Come();
}
void EnableOrders() { EnableButton("Orders"); }
void CloseDesk() { Mgr::uiMgr()->Close<OrderPanel>(); }

GameObject* TruckPlace() { return Warehouse() ? Warehouse()->GetTruckTrans() : nullptr; }
const TutorialTargets orderTargets{
    {.name = "TruckPlace", .find = &TruckPlace},
    {"Orders", "MainPanel", "Bottom/OrderBtn"},
    {"AcceptOrder", "OrderPanel", "Root/OrdersView/Cards/Normal/AcceptBtn"},
};
}  // namespace

static const Tutorial order{{
    .type = TutorialType::Order,
    .flag = &TutorialInfo::hasFinishOrderTutorial,
    .order = 2,
    .isDue = [] { return ProducedSalmon() >= AppStatic().OpenOrderTutorial; },
    .isAlreadyKnown = &IsPastFirstChapter,
    .steps = {
        Do(0.2f, &ShowTruck),
        Say("TutorialOrder1").WithTarget("TruckPlace"),
        Say("TutorialOrder2"),
        Do(0.1f, &EnableOrders),
        Tap("Orders"),
        Wait(0.2f),
        Say("TutorialOrder3").WithoutGuide(),  // the guide would cover the order
        Tap("AcceptOrder").CountsAsFinished(),
        Do(0.2f, &CloseDesk),
        Follow("TruckPlace", Events::OnOrderStateChange).EndsSpeedUp(),
        Tap("Orders"),
        Wait(0.2f),
        Tap("AcceptOrder"),
        Wait(0.2f),
        Say("TutorialOrder4").WithoutGuide(),
    },
    .returnsCamera = true,
}};
