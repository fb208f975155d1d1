#include "WidgetFixture.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/UGUIProgressBarCom.h"

struct BarsTest : WidgetFixture {};

TEST_F(BarsTest, BackgroundBarMovesFirst) {
    GameObject* ui = Build(R"(<Image name="Back" size="300 20"><component is="AnimateSlider"/></Image>
        <Image name="Bar" size="300 20"><component is="AnimateSlider" backgroundSlider="../Back"/></Image>)");
    auto *bar = ui->Find("Bar")->Get<AnimateSlider>(), *back = ui->Find("Back")->Get<AnimateSlider>();
    EXPECT_FALSE(bar->StopCurrentAnimation());
    bar->SetValue(1);
    Engine::Run(0.1);
    EXPECT_EQ(bar->value(), 0);
    EXPECT_NEAR(back->value(), 0.5, 0.1);
    Engine::Run(0.3);
    EXPECT_EQ(back->value(), 1);
    EXPECT_NEAR(bar->value(), 0.5, 0.15);
    EXPECT_TRUE(bar->StopCurrentAnimation());
    EXPECT_EQ(bar->value(), 1);
    Engine::Run(1);
    EXPECT_EQ(bar->value(), 1);
}

TEST_F(BarsTest, StayWhereAFingerMovesThem) {
    auto* bar = Build("<Image name='Bar' size='300 20'><component is='AnimateSlider'/></Image>")->Find("Bar")->Get<AnimateSlider>();
    bar->SetValue(1);
    Engine::Run(0.1);
    Drag({360, 640}, {-75, 0});
    Engine::Run(1);
    EXPECT_NEAR(bar->value(), 0.25, 0.01);
}

TEST_F(BarsTest, OnlyFilledImagesAreAnimated) {
    for (const char* draw : {"Filled", "Simple"}) {
        auto* image = Build(fmt::format("<AnimateImage name='I' draw='{}' fillAmount='0'/>", draw))->Find("I")->Get<AnimateImage>();
        image->SetFillAmount(1);
        EXPECT_EQ(image->fillAmount(), draw[0] == 'F' ? 0 : 1);
        Engine::Run(0.25);
        EXPECT_EQ(image->fillAmount(), 1);
    }
}

TEST_F(BarsTest, GrowFromTheGivenSide) {
    using enum eUGUIProgressBarAnimType;
    GameObject* ui = Build(R"(<Image name="Bar" size="200 20"><component is="UGUIProgressBarCom" fg="Fg" numberTxt="Num" smooth="0.2" directionType="Horizontal_RightToLeft"/>
        <Image name="Fg" size="200 20" color="#000000"/><Text name="Num"/></Image>)");
    auto* bar = ui->Find("Bar")->Get<UGUIProgressBarCom>();
    GameObject* fg = ui->Find("Bar/Fg");
    auto edges = [&] { return Vector2(fg->LocalPosition().x + fg->Rect()->Local().x, fg->LocalPosition().x + fg->Rect()->Local().XMax()); };
    EXPECT_EQ(fg->Rect()->Size().x, 0);  // the progress is still 0
    bar->SetProgress(0.456f, Immediately, "46 %");
    EXPECT_FLOAT_EQ(bar->targetProgress, 0.46f);
    EXPECT_NEAR(edges().x, 100 - 92, 1e-3);
    EXPECT_NEAR(edges().y, 100, 1e-3);
    EXPECT_GT(fg->Get<Image>()->Color().r, 0.5f);  // the bar flashes when its value changes
    Engine::Run(1);
    EXPECT_EQ(fg->Get<Image>()->Color(), (Color{0, 0, 0, 1}));
    bar->SetProgress(7, Smooth, "");
    EXPECT_FALSE(ui->Find("Bar/Num")->ActiveSelf());
    Engine::Step(0.02);
    EXPECT_NEAR(fg->Rect()->Size().x, 92 + 108 * 0.2, 1e-3);
    Engine::Run(1);
    EXPECT_EQ(fg->Rect()->Size().x, 200);
}
