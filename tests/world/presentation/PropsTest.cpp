// Small things in the world that act by themselves.
#include "../../models/TestPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldPictures.h"
#include "core/TimeUtils.h"
#include "engine/time/Clock.h"
#include "world/presentation/MultiCoinCom.h"

struct PropsTest : PlayerTest {
    PropsTest() { Assets::SetFolders("build/content", ""); }
};

// A burst from the pool shows its amount again, and one without an amount shows none.
TEST_F(PropsTest, CoinsShowWhatWasEarned) {
    GameObject* coins = Templates::Build("MultiCoin");
    auto* burst = coins->Get<MultiCoinCom>();
    auto* amount = coins->Find("Text")->Get<WorldText>();
    burst->Open("1.5K", false);
    EXPECT_EQ(amount->GetText(), "+1.5K");
    Engine::Run(4.5);
    EXPECT_NEAR(amount->Color().a, 0, 0.01f);
    burst->Open("0", false);
    EXPECT_FALSE(amount->Object()->ActiveSelf());
    burst->Open("7", false);
    EXPECT_TRUE(amount->Object()->ActiveSelf());
    EXPECT_EQ(amount->Color().a, 1);
    burst->Open("9K", true);
    EXPECT_FALSE(amount->Object()->ActiveSelf());
    EXPECT_EQ(coins->Find("productCrit/MoneyText")->Get<WorldText>()->GetText(), "9K");
}

TEST_F(PropsTest, ATowerShowsThePlayersTime) {
    GameObject* tower = Templates::Build("ClockTower");
    double midnight = double(TimeUtils::GetDateTime().ticks % DateTime::TicksPerDay) / DateTime::TicksPerSecond;
    Clock::PushCalendar(86400 - midnight + 15.5 * 3600);
    Engine::Step(0.1);
    Vector3 hour = tower->Find("HourZ")->Up(), minute = tower->Find("MinuteX")->Up();
    EXPECT_NEAR(hour.x, -std::sin(Math::Radians(105)), 0.01f);  // seen from the front, x grows to the left
    EXPECT_NEAR(hour.y, std::cos(Math::Radians(105)), 0.01f);
    EXPECT_NEAR(minute.y, -1, 0.01f);
}
