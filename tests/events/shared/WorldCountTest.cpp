// The Christmas village, the theme park and the aquarium, completely built: each payment is shown with its amount, and no raw crate is lost.
#include "../../../tools/player/GrownAquarium.h"
#include "../../../tools/player/GrownPark.h"
#include "../../../tools/player/GrownVillage.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "world/production/CasesCom.h"

struct WorldCountTest : HarbourTest, testing::WithParamInterface<GameType> {
    static BigInteger Coins() {
        PlayerModel& player = *DataStatic::player();
        if (GetParam() == GameType::Christmas) return player.GetChristmasMoney();
        return GetParam() == GameType::LegoLand ? player.GetLegoLandMoney() : player.GetAquariumMoney();
    }
    static void Grow() {
        constexpr int Level = 30;
        if (GetParam() == GameType::Christmas) GrowVillage(Level);
        if (GetParam() == GameType::LegoLand) GrowPark(Level);
        if (GetParam() == GameType::Aquarium) GrowAquarium(Level);
    }
};

TEST_P(WorldCountTest, ShowsEachPaymentAndLosesNoCrate) {
    ASSERT_TRUE(EnterWorld(GetParam()));
    Grow();
    Tracked ear;
    auto on = [&](Events event, auto hear) { EvtDispatcher::AddListener(event, {&ear, hear}); };
    std::set<int> raw;
    std::map<int, int> told;  // notifications for each crate; two if a worker has taken it
    int fallen = 0, payments = 0;
    BigInteger coins = Coins();
    on(Events::OnDestroyFishBubble, [&](const EventArgs& args) { ++told[args.Get<int>(0)]; });
    on(Events::OnSeafoodRecycle, [&](const EventArgs&) { ++fallen; });
    on(Events::AddMultiCoinEffect, [&](const EventArgs& args) {
        BigInteger now = Coins();
        EXPECT_EQ(StringUtils::GetNumStr(now - std::exchange(coins, now)), args.Get<std::string>(1));
        ++payments;
    });
    int riding = 0;
    for (int step = 0; step < 5 * 60 * 5; ++step) {
        for (int i = 0; i < 6; ++i) Engine::Step(1.0 / 30);
        riding = 0;
        for (CasesCom* crate : Scenes::FindAll<CasesCom>(true))
            if (crate->GetProcessType() == ProcessType::Raw) {
                raw.insert(crate->Object()->InstanceId());
                ++riding;
            }
    }
    auto taken = std::ranges::count_if(raw, [&](int id) { return told[id] == 2; });
    EXPECT_GT(payments, 100);
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(int(raw.size()), taken + fallen + riding);
    for (const std::string& line : Log::Find("error: ")) ADD_FAILURE() << line;
    game->Quit();
    Start();
    RunUntil(InHarbour, 30);
    EXPECT_EQ(Coins(), coins);
}
INSTANTIATE_TEST_SUITE_P(All, WorldCountTest, testing::Values(GameType::Christmas, GameType::LegoLand, GameType::Aquarium));
