// The sheets of rides and tanks, and what the world shows while the player buys levels there.
#include "../../../tools/player/EnterWorld.h"
#include "../../../tools/player/GrownAquarium.h"
#include "../../../tools/player/GrownPark.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "events/shared/EventBuildingCom.h"
#include "events/shared/VisitorCom.h"
#include "models/ManagerModel.h"
#include "shop/WorldOffers.h"
#include "ui/pieces/Wallet.h"

namespace {
struct EventBuildingSheetTest : HarbourTest {
    // Opens the sheet of the world's first building, which has its manager. The world's income is doubled.
    std::string Open(GameType world) {
        EXPECT_TRUE(EnterWorld(world));
        GrowPark(1);
        GrowAquarium(1);
        Engine::Run(2);
        for (EventBuildingCom* one : Scenes::FindAll<EventBuildingCom>())
            if (one->GetData()->Id() == 1) building = one;
        ManagerModel& manager = *model().Manager();
        manager.SetUsedCardNum(1);
        manager.SetLv(1);
        WorldOffers::SetLastRevenueADTime(world, TimeUtils::GetDateTime().AddSeconds(3600));
        building->OnClick();
        Engine::Run(1);
        return Mgr::uiMgr()->GetTopLayer()->GetPanelName() + "/MainBg/Top/";
    }
    EventBuildingModel& model() const { return *building->GetData(); }
    void SetLevel(int level) const {
        model().SetLv(level);
        const Wallet& purse = Wallet::Of(model().CostKind());
        purse.Set(model().GetCurrentLvUpCost(), false);
        EvtDispatcher::Trigger(Events::OnUpdateUI);
    }
    BigInteger Payment() {
        const Wallet& purse = Wallet::OfWorld(model().GetGameType());
        BigInteger before = purse.Amount();
        VisitorData* place = building->GetVisitorData();
        place->OnEnterBuilding(*Scenes::FindAll<VisitorCom>(true).at(payments++));
        building->RecycleVisitorData(*place);
        return purse.Amount() - before;
    }
    EventBuildingCom* building = nullptr;
    size_t payments = 0;
};
}  // namespace

// Levels 25, 50 and 200 bring a jump in income.
TEST_F(EventBuildingSheetTest, PromisesWhatVisitorsPayAfterTheNextLevel) {
    for (GameType world : {GameType::LegoLand, GameType::Aquarium}) {
        std::string sheet = Open(world);
        for (int level : {1, 24, 25, 49, 120, 199}) {
            SCOPED_TRACE(fmt::format("{}, level {}", EnumName(world), level));
            SetLevel(level);
            BigInteger before = Payment();
            std::string promise = Shown(sheet + "Income");
            Pointers::Tap(*Widget(sheet + "BuildBtn"));
            ASSERT_EQ(model().Lv(), level + 1);
            BigInteger after = Payment();
            EXPECT_NE(promise.find("+" + StringUtils::GetNumStr(after - before) + "<"), promise.npos) << promise;
            EXPECT_EQ(Shown(sheet + "Income/rewardTxt"), StringUtils::GetNumStr(after));
        }
        EXPECT_EQ(Shown(sheet + "Income"), "Income:") << "the highest level promises nothing more";
    }
}

TEST_F(EventBuildingSheetTest, EachUpgradeLightsTheBuilding) {
    for (GameType world : {GameType::LegoLand, GameType::Aquarium}) {
        SCOPED_TRACE(EnumName(world));
        std::string sheet = Open(world);
        SetLevel(5);
        Engine::Run(2);
        auto* light = Need<Particles>(building->Object(), "levelup_yellow");
        EXPECT_FALSE(light->IsPlaying());
        Pointers::Tap(*Widget(sheet + "BuildBtn"));
        EXPECT_TRUE(light->IsPlaying());
        Engine::Run(2);
        EXPECT_FALSE(light->IsPlaying());
    }
}
