// Two tutorials of the market: its site, when the second chapter has its first star, and how the finished market sells.
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/management/MarketCashPanel.h"
#include "ui/management/MarketRoomPanel.h"
#include "ui/management/MarketSellPanel.h"
#include "ui/management/MarketWareHousePanel.h"
#include "world/logistics/CrateStackCom.h"
#include "world/market/CommunityCom.h"
#include "world/market/MarketLineCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/MarketRoomCom.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/CameraZoomController.h"
#include "world/presentation/ClickObjCom.h"

using namespace TutorialWords;

namespace {
MarketRoomCom* House() {
    CommunityCom* village = Market() ? Market()->GetCommunityCom() : nullptr;
    return village ? village->GetTutorialMarketRoomCom(1) : nullptr;
}
void TapThing(const char* target) {
    if (GameObject* object = Targets::Find(target))
        if (auto* thing = object->Get<IOnClick>()) thing->OnClick();
}

// ---------------------------------------------------------------- the site
void ShowSite() { LookAt("MarketSite"); }
void BeginMarket() {
    MarketModel& market = *DataStatic::player()->GetMarketModel();
    if (market.GetBuildProgress() == BuildProgress::Lock) BeginBuilding(market);
}

// ---------------------------------------------------------------- the finished market
void ShowStall() {
    BeginInHarbour();
    KeepBeltRunning();  // the market's shelves need crates
    if (auto* camera = CameraMovementController::inst()) camera->Zoom().StopZoomAnimated();
    ZoomIn();
    LookAt("MarketStall");
}
void OpenStall() { MarketSellPanel::AddMarketSell(0, {}); }
void ShowWarehouse() {
    Mgr::uiMgr()->Close<MarketSellPanel>();
    LookAt("MarketStore");
}
void OpenWarehouse() { MarketWareHousePanel::AddMarketWareHouse(); }
void CloseWarehouse() { Mgr::uiMgr()->Close<MarketWareHousePanel>(); }
void ShowHouse() {
    auto* camera = CameraMovementController::inst();
    if (camera && House()) camera->FocusOnWorldPointAnimated(House()->Object()->Position(), 0.3f);
}
void OpenHouse() { TapThing("MarketHouse"); }
void SendCustomer() {
    constexpr int Enough = 3;
    Mgr::uiMgr()->Close<MarketRoomPanel>();
    KeepBeltRunning();
    MarketMainCom* hall = Market() ? Market()->Hall() : nullptr;
    if (hall && !hall->Lines().empty() && hall->Lines()[0]->Shelves().Count() == 0)  // customers need something to buy
        for (int i = 0; i < Enough; ++i) hall->Lines()[0]->Put(SeafoodType::Salmon);
    if (House()) House()->TutorialRefresh();
}
void OpenCash() { TapThing("MarketCash"); }

// ---------------------------------------------------------------- targets
MarketMainCom* Hall() { return Market() && Market()->IsInit() ? Market()->Hall() : nullptr; }
GameObject* MarketSite() { return Market() ? Market()->Object()->Find("Spot") : nullptr; }
GameObject* Stall() { return Hall() && !Hall()->Lines().empty() ? Hall()->Lines()[0]->Object()->Find("Spot") : nullptr; }
GameObject* Store() { return Hall() ? ObjectOf(Hall()->GetCapacityObjCom()) : nullptr; }
GameObject* HouseObject() { return ObjectOf(House()); }
GameObject* Customer() { return House() ? ObjectOf(House()->GetTutorialWorker()) : nullptr; }
GameObject* Cash() { return Hall() ? ObjectOf(Hall()->GetMoneyClickObjCom()) : nullptr; }
const TutorialTargets marketTargets{
    {.name = "MarketSite", .find = &MarketSite},
    {.name = "MarketStall", .find = &Stall},
    {.name = "MarketStore", .find = &Store},
    {.name = "MarketHouse", .find = &HouseObject},
    {.name = "MarketCustomer", .find = &Customer},
    {.name = "MarketCash", .find = &Cash},
    {"LeaveStall", "MarketSellPanel", "MainBg/CloseBtn"},
    {"LeaveStore", "MarketWareHousePanel", "MainBg/Bg/CloseBtn"},
    {"LeaveHouse", "MarketRoomPanel", "MainBg/CloseBtn"},
    {"TakeCash", "MarketCashPanel", "Bg/Bg2/ConfirmBtn"},
};
}  // namespace

static const Tutorial openMarket{{
    .type = TutorialType::OpenMarket,
    .flag = &TutorialInfo::hasFinishOpenMarketTutorial,
    .order = 4,
    .isDue = [] { return Chapter() == 1 && Stars() == 1 && Market(); },
    .isAlreadyKnown = &IsPastSecondChapter,
    .steps = {
        Say("TutorialOpenMarket1").OnOpen(&ShowSite),
        Do(0.2f, &BeginMarket).CountsAsFinished(),
        Say("TutorialOpenMarket2"),
    },
    .returnsCamera = true,
}};

static const Tutorial market{{
    .type = TutorialType::Market,
    .flag = &TutorialInfo::hasFinishMarketTutorial,
    .order = 5,
    .isDue = [] { return Chapter() == 1 && Market() && Market()->IsInit(); },
    .isAlreadyKnown = &IsPastSecondChapter,
    .steps = {
        Do(0.1f, &ShowStall),
        Wait(0.3f),
        Say("TutorialMarket1"),
        Wait(0.1f),
        Tap("MarketStall", &OpenStall),
        Wait(0.1f),
        Say("TutorialMarket2").TextAbove(),
        Tap("LeaveStall"),
        Do(0.2f, &ShowWarehouse),
        Say("TutorialMarket3"),
        Wait(0.2f),
        Tap("MarketStore", &OpenWarehouse),
        Wait(0.1f),
        Say("TutorialMarket4").TextAbove(),
        Tap("LeaveStore"),
        Do(0.1f, &CloseWarehouse),
        Do(0.2f, &ShowHouse),
        Say("TutorialMarket5"),
        Tap("MarketHouse", &OpenHouse),
        Wait(0.1f),
        Say("TutorialMarket6").TextAbove(),
        Wait(0.3f),
        Tap("LeaveHouse"),
        Do(0.1f, &SendCustomer),
        Await(Events::OnTutorialMarketManAdd),
        Wait(0.1f),
        Follow("MarketCustomer", Events::OnMarketMoneySelected).EndsSpeedUp(),
        Tap("MarketCash", &OpenCash).WithText("TutorialMarket7"),
        Wait(0.3f),
        Tap("TakeCash"),
        Do(0.1f, &ZoomOut).CountsAsFinished(),
        Say("TutorialMarket8"),
    },
}};
