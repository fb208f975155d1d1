// Buttons that sell something, in the panels of all worlds.
#include "../../tools/player/GrownAquarium.h"
#include "../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "events/aquarium/AquariumBuildingPanel.h"
#include "events/netfish/NetFishUpgradePanel.h"
#include "events/park/LegoLandBuildingPanel.h"
#include "events/park/LegoLandModel.h"
#include "events/town/TownBuildingPanel.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "shop/ShopPanel.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"
#include "ui/management/MarketBuildPanel.h"
#include "ui/management/MarketRoomBuildPanel.h"
#include "ui/management/MarketRoomPanel.h"
#include "ui/management/MarketSellPanel.h"
#include "ui/management/ShipDetailPanel.h"
#include "ui/pieces/Wallet.h"

namespace {
using P = ePropId;
struct Sale {
    const char* what;
    GameType world;
    P currency;
    const char* button;  // name of the panel's buttons that sell something
    void (*open)();
};

PlayerModel& Buyer() { return *DataStatic::player(); }
void BuildRide() {
    LegoLandMachineModel& ride = *LegoLandModel::Inst().GetMachineModel(1);
    ride.SetMachineLevel(0);
    MachineBuildPanel::AddMachineBuildPanel(ride);
}
const Sale sales[] = {
    // The first ship is free.
    {"ship", GameType::Normal, P::Money, "BuildBtn", [] { MachineBuildPanel::AddMachineBuildPanel(*Buyer().GetAllWharfModel().at(1)); }},
    {"ship's levels", GameType::Normal, P::Money, "Btn", ShipDetailPanel::ShowSample},
    {"machine", GameType::Normal, P::Money, "BuildBtn", MachineBuildPanel::ShowSample},
    {"machine's levels", GameType::Normal, P::Money, "Btn", MachinePanel::ShowSample},
    {"machine's levels for gems", GameType::Normal, P::Gem, "Btn",
     [] {
         MachineModel& machine = *Buyer().GetMachinesByType(eMachineType::Salmon).at(0);
         while (!machine.SpeedNextLevelIsJump()) machine.SetSpeedLv(machine.GetCurrentSpeedLv() + 1);
         MachinePanel::ShowSample();
     }},
    {"market", GameType::Normal, P::Money, "BuildBtn", MarketBuildPanel::ShowSample},
    {"market's levels", GameType::Normal, P::Money, "Btn", MarketSellPanel::ShowSample},
    {"market's house", GameType::Normal, P::Money, "BuildBtn", [] { MarketRoomBuildPanel::OpenPanel(*Buyer().GetMarketModel()->GetRoomModels().at(1)); }},
    {"house's levels", GameType::Normal, P::Money, "Btn", MarketRoomPanel::ShowSample},
    {"town", GameType::Town, P::ConstructionPoints, "BuildBtn", TownBuildingPanel::ShowSample},
    {"ride", GameType::LegoLand, P::LegoLandMoney, "MultiResBuildBtn", BuildRide},
    {"ride's blocks", GameType::LegoLand, P::LegoLandBlocks, "MultiResBuildBtn", BuildRide},
    {"ride's levels", GameType::LegoLand, P::LegoLandMoney, "BuildBtn", LegoLandBuildingPanel::ShowSample},
    {"tank's levels", GameType::Aquarium, P::AquariumMoney, "BuildBtn", [] { GrowAquarium(1); AquariumBuildingPanel::ShowSample(); }},
    {"lagoon", GameType::NetFish, P::NetFishPearl, "Btn", [] { Mgr::uiMgr()->Add<NetFishUpgradePanel>(); }},
    {"shop", GameType::Normal, P::Gem, "GetBtn", [] { ShopPanel::OpenUI("Cash1"); }},
    {"town's shop", GameType::Town, P::ConstructionPoints, "GetBtn", [] { ShopPanel::OpenUI("BuildingCard1"); }},
};

struct PriceButtonTest : HarbourTest {
    void SetUp() override {
        HarbourTest::SetUp();
        Buyer().ChangeChapter();  // the first chapter has no market
        Mgr::sceneMgr()->ChangeToScene();
        Engine::Run(8);
    }
    static void SetBalance(const Wallet& purse, const BigInteger& balance) {
        purse.Set(balance, false);
        EvtDispatcher::Trigger(Events::OnCurrencyChange, {purse.kind, false});  // the shop listens only to this event
        Engine::Run(0.02);
    }
    static void Fill(const Wallet& purse) { SetBalance(purse, purse.isEarned ? BigInteger(int64_t(1e15)) : 1000000); }
    // Opens the panel for a player who can pay for everything. Returns the button with this number, from 0, among those that sell something
    // and that a finger can reach; null if there are fewer.
    static Button* Open(const Sale& sale, size_t number) {
        Mgr::uiMgr()->CloseUntilMainPanel();
        for (P kind : {P::Money, P::Gem, P::TownMoney, P::LegoLandMoney, P::LegoLandBlocks, sale.currency}) Fill(Wallet::Of(kind));
        sale.open();
        Engine::Run(2);  // SpendGuard refuses taps for 1.5 s after a tap on something else at this position
        for (Button* button : Mgr::uiMgr()->GetUIRoot()->GetAllInChildren<Button>()) {
            if (button->Name() != sale.button) continue;
            auto hits = Pointers::HitsAt(Vector2(button->Object()->Position()));
            if (!hits.empty() && hits.front()->IsChildOf(button->Object()) && number-- == 0) return button;
        }
        return nullptr;
    }
    static BigInteger LowestBalance(const Wallet& purse, const Button& button) {
        BigInteger tooLittle = -1, enough = purse.Amount();
        while (enough - tooLittle > 1) {
            BigInteger balance = (tooLittle + enough) / 2;
            SetBalance(purse, balance);
            (button.Interactable() ? enough : tooLittle) = balance;
        }
        return enough;
    }
    static void Tap(const Button& button) {
        Vector2 at = Canvas::WorldToPixels(Vector2(button.Object()->Position()));
        for (auto kind : {PointerInput::Kind::Down, PointerInput::Kind::Up}) {
            Input::Push({kind, 0, at});
            Engine::Run(0.04);
        }
    }
};
}  // namespace

TEST_F(PriceButtonTest, IsEnabledFromExactlyThePriceThatItTakes) {
    for (const Sale& sale : sales) {
        SCOPED_TRACE(sale.what);
        AppStatic().GameType = sale.world;
        const Wallet& purse = Wallet::Of(sale.currency);
        bool isSold = false;
        for (size_t i = 0; Button* button = Open(sale, i); ++i) {
            std::string path = button->Object()->Path();
            BigInteger lowest = LowestBalance(purse, *button);
            Fill(purse);
            BigInteger before = purse.Amount();
            Tap(*button);
            BigInteger taken = before - purse.Amount();
            EXPECT_EQ(lowest, taken) << path;
            isSold |= taken > 0;
        }
        EXPECT_TRUE(isSold) << "the panel sells something for this currency";
    }
}
