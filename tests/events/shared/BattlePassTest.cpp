// The pass of an event world: its gifts, and the panel that hands them out.
#include "../../app/GameTest.h"
#include "data/records/PlayerInfo.h"
#include "events/shared/BattlePassPanel.h"
#include "data/records/PlayerInfo.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "shop/ShopModel.h"

struct BattlePassTest : GameTest {
    void SetUp() override {
        GameTest::SetUp();
        Start();
        RunUntil([] { return InHarbour(); }, 30);
        AppStatic().GameType = GameType::LegoLand;
    }
    static LegoLandInfo& Park() { return DataStatic::player()->Info().legoLandInfo; }
    static BattlePass& Pass() { return *BattlePass::Of(GameType::LegoLand); }
};

TEST_F(BattlePassTest, CoinsReachLevels) {
    for (auto [coins, level, next] : {std::tuple("999", 0, 1), {"1000", 1, 2}, {"24999", 2, 3}, {"90000000000", 20, 20}, {"", 0, 1}}) {
        Park().totalCumulativeMoney = coins;
        EXPECT_EQ(Pass().PassLv(), level) << coins;
        EXPECT_EQ(Pass().Next().lv, next) << coins;
    }
}

// Gifts are paid as they are claimed, and chests at the end: who closes the panel before finds them unclaimed.
TEST_F(BattlePassTest, ClaimingAllLosesNothingWhenThePanelCloses) {
    Park().totalCumulativeMoney = "25000";  // three levels; the third one's premium gift is a pack of cards
    ShopModel::Inst()->Own(ePropId::LegoLandBattlePass);
    int gems = DataStatic::player()->GetGem(), dice = DataStatic::player()->GetLegoLandDice();
    BattlePassPanel::OpenUI(-1, false);
    Engine::Run(1);
    Pointers::Click(*Mgr::uiMgr()->Get<BattlePassPanel>()->m_go()->Find("ClaimBtn"));
    Engine::Run(5.5);
    Mgr::uiMgr()->Close<BattlePassPanel>();
    Engine::Run(3);
    EXPECT_EQ(DataStatic::player()->GetGem(), gems + 30);
    EXPECT_EQ(DataStatic::player()->GetLegoLandDice(), dice + 3);
    EXPECT_TRUE(Pass().CanClaimAny());
    EXPECT_TRUE(Pass().CanClaim(Pass().Levels()[2], BattlePass::Premium));
    EXPECT_FALSE(Pass().CanClaim(Pass().Levels()[2], BattlePass::Free));

    Pass().Claim(Pass().Levels()[2], BattlePass::Premium);
    Pass().Claim(Pass().Levels()[0], BattlePass::Premium);  // again: nothing
    EXPECT_FALSE(Pass().CanClaimAny());
    EXPECT_EQ(DataStatic::player()->GetGem(), gems + 30);
}
