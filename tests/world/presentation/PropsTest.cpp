// Bursts of coins, texts and the tower clock in the world.
#include "../../models/TestPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/SceneView.h"
#include "engine/render/WorldCamera.h"
#include "engine/render/WorldPictures.h"
#include "core/TimeUtils.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "world/presentation/MultiCoinCom.h"

struct PropsTest : PlayerTest {
    PropsTest() { Assets::SetFolders("build/content", ""); }
};

// A burst of coins from the pool must show its new amount, and none for "0".
TEST_F(PropsTest, CoinBurstShowsItsAmount) {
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

// Two amounts in the same place couldn't be read.
TEST_F(PropsTest, NewAmountHidesAnOlderOneNearby) {
    auto earn = [](Vector3 place) {
        GameObject* coins = Templates::Build("MultiCoin");
        coins->SetPosition(place);
        coins->Get<MultiCoinCom>()->Open("5", false);
        return coins->Find("Text");
    };
    GameObject *older = earn({0, 1, 0}), *beside = earn({5, 1, 0}), *newer = earn({0.5f, 1, 0});
    EXPECT_FALSE(older->ActiveSelf());
    EXPECT_TRUE(beside->ActiveSelf() && newer->ActiveSelf());
}

// Texts in the world keep a readable height when the camera shows more, but grow at most 1.4 times.
TEST_F(PropsTest, SmallWorldTextIsEnlargedUpToALimit) {
    Device::SetScreenSize({720, 1280});
    auto* camera = GameObject::Create("camera")->Add<WorldCamera>();
    Templates::Parse("<WorldText text='8' height='1' least='20'/>", "Amount.xml")->Build();
    auto height = [&](float size) {
        camera->SetSize(size);
        WorldFrame frame;
        EXPECT_TRUE(SceneView().Collect(frame));
        const QuadVertex* letter = frame.quads.Vertices().data();
        return glm::distance(Vector3(letter[0].x, letter[0].y, letter[0].z), Vector3(letter[1].x, letter[1].y, letter[1].z));
    };
    const float own = height(10);
    EXPECT_NEAR(height(26), own, 0.001f);          // 24.6 units on the screen, so it isn't enlarged
    EXPECT_NEAR(height(40), own * 1.25f, 0.001f);  // 16 units on the screen, enlarged to 20
    EXPECT_NEAR(height(100), own * 1.4f, 0.001f);
}

TEST_F(PropsTest, ClockTowerShowsTheLocalTime) {
    GameObject* tower = Templates::Build("ClockTower");
    double midnight = double(TimeUtils::GetDateTime().ticks % DateTime::TicksPerDay) / DateTime::TicksPerSecond;
    Clock::PushCalendar(86400 - midnight + 15.5 * 3600);
    Engine::Step(0.1);
    Vector3 hour = tower->Find("HourZ")->Up(), minute = tower->Find("MinuteX")->Up();
    EXPECT_NEAR(hour.x, -std::sin(Math::Radians(105)), 0.01f);  // seen from the front, x increases to the left
    EXPECT_NEAR(hour.y, std::cos(Math::Radians(105)), 0.01f);
    EXPECT_NEAR(minute.y, -1, 0.01f);
}
