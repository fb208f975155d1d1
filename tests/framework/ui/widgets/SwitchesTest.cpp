#include "WidgetFixture.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "spare/widgets/PointerListeners.h"

struct SwitchesTest : WidgetFixture {};

TEST_F(SwitchesTest, TheKnobSlidesAndTheListenerHears) {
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

TEST_F(SwitchesTest, EachTabShowsItsPage) {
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

TEST_F(SwitchesTest, DisabledButtonsTurnGrey) {
    GameObject* ui = Build(R"(<Image name="B" sprite="ui/button_green" has="Button, GreyButtonCom"/>
        <Image name="M" sprite="ui/button_green"><component is="UIMultiClickButton" bg="." isActive="true"/><component is="GreyButtonCom"/></Image>)");
    for (bool on : {true, false, true}) {
        ui->Find("B")->Get<Button>()->SetInteractable(on);
        ui->Find("M")->Get<UIMultiClickButton>()->SetActive(on);
        Engine::Step(0.02);
        for (const char* name : {"B", "M"}) EXPECT_EQ(ui->Find(name)->Get<Image>()->SpriteName(), on ? "ui/button_green" : "grey_btn_bg") << name;
    }
}
