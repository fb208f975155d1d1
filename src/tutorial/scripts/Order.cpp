// The first order: accepted at the desk, brought to the truck by the porters, and paid.
#include "framework/Mgr.h"
#include "data/records/PlayerRecordInfo.h"
#include "framework/ui/IUIManager.h"
#include "tutorial/TutorialMgr.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/management/OrderPanel.h"

using namespace TutorialWords;

namespace {
void ShowTruck() {
    BeginInHarbour();
    KeepBeltRunning();  // crates that are missing have to come
    ZoomOut();
    LookAt("TruckPlace");
}
void WakeOrders() { WakeButton("Orders"); }
void KnowOrders() { TutorialModel::Inst().Set(&TutorialInfo::hasFinishOrderTutorial); }
void CloseDesk() { Mgr::uiMgr()->Close<OrderPanel>(); }
}  // namespace

const TutorialScript TutorialScripts::order{
    TutorialType::Order,
    &TutorialInfo::hasFinishOrderTutorial,
    {
        Do(0.2f, &ShowTruck),
        Say("TutorialOrder1").About("TruckPlace"),
        Say("TutorialOrder2"),
        Do(0.1f, &WakeOrders),
        Tap("Orders"),
        Rest(0.2f),
        Say("TutorialOrder3"),
        Tap("AcceptOrder", &KnowOrders),
        Do(0.2f, &CloseDesk),
        Follow("TruckPlace", Events::OnOrderStateChange).EndsRush(),
        Tap("Orders"),
        Rest(0.2f),
        Tap("AcceptOrder"),
        Rest(0.2f),
        Say("TutorialOrder4").Alone(),
    },
};
