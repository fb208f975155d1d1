#include "WidgetFixture.h"
#include "engine/assets/Assets.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "spare/widgets/PointerListeners.h"

struct SwitchesTest : WidgetFixture {};

TEST_F(SwitchesTest, MoveTheirKnobAndNotify) {
    GameObject* ui = Build(R"(<Image name="S" size="100 50" has="Button"><component is="UIToggleCom" btn="." bgImg="." button="Knob" enable="#00FF00" disable="#FF0000"
        enableVec="20 0" disableVec="-20 0"/><Image name="Knob" at="20 0" size="40 40" takesTouches="false"/></Image>)");
    auto* toggle = ui->Find("S")->Get<UIToggleCom>();
    std::string heard;
    toggle->toggleCallback = {owner, [&](bool on) { heard += on ? "on " : "off "; }};
    auto knob = [&] { return ui->Find("S/Knob")->LocalPosition().x; };
    Engine::Step(0.02);
    Tap();
    EXPECT_EQ(heard, "off ");
    EXPECT_GT(knob(), -20);
    Engine::Run(0.35);
    EXPECT_EQ(knob(), -20);
    EXPECT_EQ(ui->Find("S")->Get<Image>()->Color(), (Color{1, 0, 0, 1}));
    for (int i = 0; i < 2; ++i) toggle->SetEnable(true, true);
    EXPECT_EQ(knob(), 20);
    EXPECT_EQ(heard, "off on on ");
}

TEST_F(SwitchesTest, TabsShowTheirPages) {
    Log::SetQuiet(true);
    GameObject* ui = Build(R"(<Object name="Tabs"><component is="TabColorAreaCom" buttons="A, B" tabs="PageA, PageB" selectColor="#FFFFFF" unSelectColor="#808080"/>
        <Image name="A" at="-200 0" size="100 100" has="Button"/><Image name="B" size="100 100" has="Button"/>
        <Object name="PageA"/><Object name="PageB"/></Object>)");
    auto open = [&] { return fmt::format("{}{}", ui->Find("Tabs/PageA")->ActiveSelf() ? "A" : "", ui->Find("Tabs/PageB")->ActiveSelf() ? "B" : ""); };
    EXPECT_EQ(open(), "A");
    Tap();
    EXPECT_EQ(open(), "B");
    EXPECT_EQ(ui->Find("Tabs/B")->Get<Image>()->Color(), (Color{1, 1, 1, 1}));
    Log::SetQuiet(false);
}

// A tab opens each time it is chosen, but not when the chosen tab is tapped again.
TEST_F(SwitchesTest, NewlyChosenTabGrowsOnce) {
    Log::SetQuiet(true);
    Assets::SetFolders("build/content", "");
    GameObject* ui = Build(R"(<Object name="Tabs"><component is="TabColorAreaCom" buttons="A, B" tabs="PageA, PageB" selectColor="#FFFFFF" unSelectColor="#FFFFFF00" selectText="#000000" unSelectText="#808080"/>
        <Tab name="A" at="-200 0" size="100 100"/><Tab name="B" size="100 100"/><Object name="PageA"/><Object name="PageB"/></Object>)");
    auto height = [&](const char* tab) { return ui->Find("Tabs")->Find(tab)->Find("Ground")->LocalScale().y; };
    auto words = [&](const char* tab) { return ui->Find("Tabs")->Find(tab)->Find("Face/Title")->Get<Text>()->Color().r; };
    Engine::Step(0.02);
    EXPECT_EQ(height("A"), 1) << "the first tab is open immediately";
    EXPECT_EQ(words("A"), 0);
    for (int i = 0; i < 2; ++i) {
        Tap();
        EXPECT_LT(height("B"), 1);
        Tap();
        Engine::Run(0.1);
        float before = height("B");
        Tap();
        EXPECT_GT(height("B"), before) << "another tap on the chosen tab doesn't restart the animation";
        Tap({160, 640});
        EXPECT_LT(height("A"), 1);
    }
    Engine::Run(0.5);
    EXPECT_EQ(height("A"), 1);
    EXPECT_EQ(words("A"), 0);
    EXPECT_NEAR(words("B"), 0.5f, 0.01f);
    EXPECT_EQ(ui->Find("Tabs/B/Ground")->Get<Image>()->Color().a, 0);
    Log::SetQuiet(false);
}

TEST_F(SwitchesTest, GreyButtonComTurnsDisabledButtonsGrey) {
    GameObject* ui = Build(R"(<Image name="B" sprite="ui/button_green" has="Button, GreyButtonCom"/>
        <Image name="M" sprite="ui/button_green"><component is="UIMultiClickButton" bg="." isActive="true"/><component is="GreyButtonCom"/></Image>)");
    for (bool on : {true, false, true}) {
        ui->Find("B")->Get<Button>()->SetInteractable(on);
        ui->Find("M")->Get<UIMultiClickButton>()->SetActive(on);
        Engine::Step(0.02);
        for (const char* name : {"B", "M"}) EXPECT_EQ(ui->Find(name)->Get<Image>()->SpriteName(), on ? "ui/button_green" : "grey_btn_bg") << name;
    }
}
