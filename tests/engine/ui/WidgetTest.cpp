#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "../storage/TemporaryFolder.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiPainter.h"
#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"

namespace {
class Slot : public Component, public IDrop {
    LISTED
public:
    std::string* log = nullptr;
    bool takes = false;
    void OnDrop(PointerEvent& e) override {
        *log += Name() + " ";
        e.used = takes;
    }
};
class Handle : public Component, public IDrag {
    LISTED
public:
    void OnDrag(PointerEvent& e) override { Object()->SetPosition(Object()->Position() + Vector3(e.delta, 0)); }
};
}  // namespace
FIELDS_OF(Slot, Component)
FIELDS_OF(Handle, Component)

struct WidgetTest : testing::Test {
    Context context;
    Tracked owner;
    std::string log;
    GameObject* Build(const char* text) { return Templates::Parse(text, "Test.xml")->Build(); }
    Callback<void()> Mark(std::string c) {
        return {&owner, [this, c] { log += c; }};
    }
    // In design units from the lower left corner of a 720 x 1280 screen.
    void Finger(PointerInput::Kind kind, Vector2 at) {
        Input::Push({kind, 0, at});
        Engine::Step(1.0 / 60);
    }
    void Tap(Vector2 at) {
        Finger(PointerInput::Kind::Down, at);
        Finger(PointerInput::Kind::Up, at);
    }
};

TEST_F(WidgetTest, TheDesignFitsIntoAnyScreen) {
    struct {
        Vector2 pixels, units;
    } cases[] = {{{720, 1280}, {720, 1280}}, {{1080, 2400}, {720, 1600}}, {{1200, 900}, {5120.0f / 3, 1280}}};
    for (auto c : cases) {
        Device::SetScreenSize(c.pixels);
        EXPECT_NEAR(Canvas::ScreenUnits().x, c.units.x, 0.01);
        EXPECT_NEAR(Canvas::ScreenUnits().y, c.units.y, 0.01);
        EXPECT_NEAR(Canvas::PixelsToWorld(c.pixels).y, 5, 1e-4);
    }
    GameObject* ui = Build("<Canvas><Image name='Bar' anchors='0 1 1 1' pivot='top' size='0 100'/></Canvas>");
    Device::SetScreenSize({720, 1440});
    EXPECT_EQ(ui->Find("Bar")->Rect()->Size(), Vector2(720, 100));
    EXPECT_NEAR(ui->Find("Bar")->Position().y, 5, 1e-4);
}

// Right-to-left languages see a screen mirrored, whether they are chosen before it opens or after; places set by code stay.
TEST_F(WidgetTest, RightToLeftLanguagesSeeScreensMirrored) {
    TextDirection& direction = UiResources::Get().direction;
    for (bool before : {true, false}) {
        direction = before ? TextDirection::RightToLeft : TextDirection::LeftToRight;
        GameObject* root = Build(R"(<Canvas><Object name="Panel" size="400 100">
            <Image name="Close" anchor="topLeft" pivot="topLeft" at="10 0" size="40 40"/>
            <Row name="Row" size="200 50" align="Start"><Image name="A" size="50 50"/><Image name="B" size="30 50"/></Row>
            <Object name="World" size="400 100" mirror="false"><Image name="Cloud" anchor="left" at="50 0" size="20 20"/></Object>
            <Image name="Pin" size="20 20"/>
            <Image name="Slider" size="200 40"><component is="Slider" fill="Fill"/><Image name="Fill"/></Image></Object></Canvas>)");
        Engine::Step(0.02);
        direction = TextDirection::RightToLeft;
        Layout::Turn();
        GameObject* panel = root->Find("Panel");
        auto left = [&](const char* path) {
            GameObject* o = panel->Find(path);
            return panel->ToLocal(o->ToWorld({o->Rect()->Local().x, 0, 0})).x;
        };
        EXPECT_NEAR(left("Close"), 150, 0.01);
        EXPECT_NEAR(left("Row/A"), 50, 0.01);
        EXPECT_NEAR(left("Row/B"), 20, 0.01);
        EXPECT_NEAR(left("World/Cloud"), -160, 0.01);
        panel->Find("Pin")->SetLocalPosition({70, 0, 0});
        panel->Find("Pin")->Rect()->Apply();
        EXPECT_NEAR(left("Pin"), 60, 0.01);
        Tap({360 - 50, 640});  // a quarter of the way from the left, three from the right
        EXPECT_NEAR(panel->Find("Slider")->Get<Slider>()->Value(), 0.75f, 0.01);
        EXPECT_NEAR(left("Slider/Fill"), -50, 1);
        root->Destroy();
        Engine::Step(0.02);
    }
}

TEST_F(WidgetTest, RowsAndColumnsPlaceWhatIsShown) {
    GameObject* root = Build(R"(<Canvas><Row name="Row" size="400 100" gap="10" align="Start" padding="20 0 20 0">
        <Image name="A" size="50 50"/><Image name="Hidden" size="50 50" active="false"/>
        <Image name="B" size="50 50"><component is="LayoutElement" flexible="1 0"/></Image><Image name="C" size="30 80"/></Row></Canvas>)");
    GameObject* row = root->Find("Row");
    Engine::Step(0.02);
    auto left = [&](const char* name) { return row->Find(name)->LocalPosition().x + row->Find(name)->Rect()->Local().x + 200; };
    EXPECT_FLOAT_EQ(left("A"), 20);
    EXPECT_FLOAT_EQ(left("B"), 80);
    EXPECT_FLOAT_EQ(row->Find("B")->Rect()->Size().x, 260);
    EXPECT_FLOAT_EQ(left("C"), 350);
    row->Find("Hidden")->SetActive(true);
    Layout::Now(*row);
    EXPECT_FLOAT_EQ(left("B"), 140);
    row->Find("Hidden")->SetActive(false);  // without a word to the layout
    Engine::Step(0.02);
    EXPECT_FLOAT_EQ(left("B"), 80);
    row->Find("A")->SetParent(root, false);
    Engine::Step(0.02);
    EXPECT_FLOAT_EQ(left("B"), 20);
}

TEST_F(WidgetTest, GridsFillTheirRows) {
    GameObject* grid = Build("<Canvas><Grid name='Grid' size='250 400' cell='100 50' gaps='10 20' align='Start'><Image/><Image/><Image/></Grid></Canvas>")->Find("Grid");
    Engine::Step(0.02);
    Vector3 places[] = {{-75, 175, 0}, {35, 175, 0}, {-75, 105, 0}};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(grid->Child(i)->LocalPosition(), places[i]) << i;
        EXPECT_EQ(grid->Child(i)->Rect()->Size(), Vector2(100, 50));
    }
}

TEST_F(WidgetTest, OneToggleOfAGroupIsOn) {
    GameObject* ui = Build(R"(<Canvas><Object name="Tabs" has="ToggleGroup"/>
        <Image name="A" at="-100 0" size="100 100"><component is="Toggle" on="true" group="../Tabs" mark="Mark"/><Image name="Mark" size="9 9"/></Image>
        <Image name="B" at="100 0" size="100 100"><component is="Toggle" group="../Tabs" mark="Mark"/><Image name="Mark" size="9 9"/></Image></Canvas>)");
    Toggle *a = ui->Find("A")->Get<Toggle>(), *b = ui->Find("B")->Get<Toggle>();
    for (Toggle* toggle : {a, b})
        toggle->OnChanged().Add({&owner, [&, toggle](bool on) {
                                     log += toggle->Name() + (on ? "+" : "-");
                                     EXPECT_TRUE(a->IsOn() || b->IsOn());
                                 }});
    Tap({460, 640});
    EXPECT_EQ(std::exchange(log, ""), "A-B+");
    EXPECT_FALSE(ui->Find("A/Mark")->ActiveSelf());
    Tap({460, 640});
    b->SetOn(false);  // the last one stays
    EXPECT_EQ(std::exchange(log, ""), "");
    a->SetOn(true);
    EXPECT_EQ(log, "B-A+");
}

TEST_F(WidgetTest, TypedTextEndsWhereTheFingerGoesElsewhere) {
    GameObject* ui = Build(R"(<Canvas><Image name="Field" size="300 60"><component is="InputField" text="Gull" maxLength="6" label="Label" placeholder="Hint"/>
        <Text name="Label" size="280 40"/><Text name="Hint" size="280 40" text="Name"/></Image></Canvas>)");
    auto* field = ui->Find("Field")->Get<InputField>();
    auto* label = ui->Find("Field/Label")->Get<Text>();
    field->OnEnd().Add({&owner, [&](const std::string& text) { log += "[" + text + "]"; }});
    EXPECT_EQ(label->GetText(), "Gull");
    EXPECT_FALSE(ui->Find("Field/Hint")->ActiveSelf());
    Input::PushText("x");
    Engine::Step(0.02);
    EXPECT_EQ(field->GetText(), "Gull");
    Tap({360, 640});
    Input::PushKey(Key::Backspace);
    Engine::Step(0.02);
    Input::PushText("ü€yz");
    Engine::Step(0.02);
    EXPECT_EQ(label->GetText(), "Gulü€y");
    Tap({360, 100});
    EXPECT_EQ(std::exchange(log, ""), "[Gulü€y]");
    Tap({360, 640});
    ui->Find("Field")->SetActive(false);
    EXPECT_EQ(log, "[Gulü€y]");
}

TEST_F(WidgetTest, ADropPassesOnUntilSomebodyTakesIt) {
    GameObject* ui = Build(R"(<Canvas><Image name="Back" size="300 300" has="Slot"/>
        <Image name="Front" size="200 200" has="Slot"><Image size="150 150"/></Image><Image name="Fish" at="0 -400" size="50 50" has="Handle"/></Canvas>)");
    auto *back = ui->Find("Back")->Get<Slot>(), *front = ui->Find("Front")->Get<Slot>();
    back->log = front->log = &log;
    auto drop = [&] {
        ui->Find("Fish")->SetLocalPosition({0, -400, 0});
        Finger(PointerInput::Kind::Down, {360, 240});
        Finger(PointerInput::Kind::Move, {360, 640});
        Finger(PointerInput::Kind::Up, {360, 640});
        return std::exchange(log, "");
    };
    EXPECT_EQ(drop(), "Front Back ");
    front->takes = true;
    EXPECT_EQ(drop(), "Front ");
    ui->Find("Fish")->SetLocalPosition({0, -400, 0});
    Finger(PointerInput::Kind::Down, {360, 240});
    Finger(PointerInput::Kind::Move, {360, 640});
    ui->Find("Fish")->Destroy();  // eaten on the way: nothing is left to drop
    Finger(PointerInput::Kind::Move, {360, 645});
    Finger(PointerInput::Kind::Up, {360, 640});
    EXPECT_EQ(log, "");
}

TEST_F(WidgetTest, ClicksReachTheFrontButtonOnly) {
    GameObject* ui = Build(R"(<Canvas>
        <Image name="Back" size="200 200" has="Button"><Image name="Picture" size="50 50"/></Image>
        <Image name="Front" at="80 0" size="100 200" has="Button"/></Canvas>)");
    for (const char* name : {"Back", "Front"}) {
        auto* button = ui->Find(name)->Get<Button>();
        std::string mark(1, name[0]);
        button->OnPress().Add(Mark(mark + "p "));
        button->OnRelease().Add(Mark(mark + "r "));
        button->OnClick().Add(Mark(mark + "c "));
        button->OnDisabledTap().Add(Mark(mark + "d "));
    }
    Tap({360, 640});  // through the picture
    EXPECT_EQ(std::exchange(log, ""), "Bp Br Bc ");
    Tap({420, 640});
    EXPECT_EQ(std::exchange(log, ""), "Fp Fr Fc ");
    Finger(PointerInput::Kind::Down, {360, 640});
    Finger(PointerInput::Kind::Move, {100, 640});
    Finger(PointerInput::Kind::Up, {100, 640});
    EXPECT_EQ(std::exchange(log, ""), "Bp Br ");  // let go elsewhere: no click
    ui->Find("Back")->Get<Button>()->SetInteractable(false);
    Finger(PointerInput::Kind::Down, {360, 640});
    EXPECT_FALSE(ui->Find("Back")->Get<Button>()->IsPressed());
    Finger(PointerInput::Kind::Up, {360, 640});
    EXPECT_EQ(std::exchange(log, ""), "Bd ");
    // A click may close the panel that it stands on.
    ui->Find("Front")->Get<Button>()->OnClick().Add({&owner, [&] { ui->Destroy(); }});
    Tap({420, 640});
    EXPECT_EQ(Scenes::Find("Front"), nullptr);
}

TEST_F(WidgetTest, CopiesKnowWhatTheirOriginalsHide) {
    Text::SetTranslator([](const std::string& key) { return key + (Device::Language() == "de" ? "_de" : "_en"); });
    GameObject* ui = Build("<Canvas><Image name='Buy' sprite='green' size='9 9'><component is='Button' disabledSprite='grey'/><Text text='@buy'/></Image></Canvas>");
    ui->Find("Buy")->Get<Button>()->SetInteractable(false);
    GameObject* copy = ui->Find("Buy")->Clone(ui);
    EXPECT_EQ(copy->Get<Image>()->SpriteName(), "grey");
    copy->Get<Button>()->SetInteractable(true);
    EXPECT_EQ(copy->Get<Image>()->SpriteName(), "green");
    Device::SetLanguage("de");
    Text::TranslateAll();
    EXPECT_EQ(copy->Find("Text")->Get<Text>()->GetText(), "buy_de");
}

// Stripes that run through a bar: the part of the texture moves on and on, the neighbours on its page never show.
TEST_F(WidgetTest, RawPicturesRepeatBeyondTheirEdges) {
    TemporaryFolder folder;
    std::ofstream(folder.path + "/index") << "tidemill content 1\nTexture\tstripe\tx.page\t8\t8\t0\t64 64 16 32 8 8 0 0 0 0 0 0 0 0\n";
    Assets::SetFolders(folder.path, "");
    GameObject* ui = Build("<Canvas><RawImage name='Bar' texture='stripe' uv='7.5 0 2 1' size='200 20'/></Canvas>");
    UiPainter painter;
    UiFrame frame;
    painter.Paint(frame);
    const auto& v = frame.quads.Vertices();
    ASSERT_EQ(v.size(), 12u);  // the end of one, a whole one, the beginning of the next
    float places[] = {260, 310, 410, 460}, from[] = {20, 16, 16}, to[] = {24, 24, 20};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_NEAR(v[i * 4].x, places[i], 0.01);
        EXPECT_NEAR(v[i * 4 + 2].x, places[i + 1], 0.01);
        EXPECT_NEAR(v[i * 4].u * 64, from[i], 0.01);
        EXPECT_NEAR(v[i * 4 + 2].u * 64, to[i], 0.01);
    }
    ui->Find("Bar")->Get<RawImage>()->SetUvRect({1e30f, 0, 1e30f, -1});
    painter.Paint(frame);
    EXPECT_EQ(v.size(), 4u);
}

TEST_F(WidgetTest, ListsScrollAndSpringBack) {
    GameObject* ui = Build(R"(<Canvas><Image name="View" size="400 400" has="RectMask"><component is="ScrollView" content="Content"/>
        <Column name="Content" anchor="top" pivot="top" size="400 1000"><Image name="Row" size="400 100" has="Button"/></Column></Image></Canvas>)");
    auto* view = ui->Find("View")->Get<ScrollView>();
    ui->Find("View/Content/Row")->Get<Button>()->OnClick().Add(Mark("c"));
    EXPECT_FLOAT_EQ(view->Normalized().y, 1);
    Finger(PointerInput::Kind::Down, {360, 640});
    for (int i = 1; i <= 10; ++i) Finger(PointerInput::Kind::Move, {360, 640 + float(i) * 15});
    Finger(PointerInput::Kind::Up, {360, 790});
    EXPECT_LT(view->Normalized().y, 0.8f);
    EXPECT_EQ(log, "");  // a finger that drags the list doesn't press its rows
    view->SetNormalized({0, 1});
    Finger(PointerInput::Kind::Down, {360, 640});
    for (int i = 1; i <= 10; ++i) Finger(PointerInput::Kind::Move, {360, 640 - float(i) * 15});
    EXPECT_GT(view->Normalized().y, 1.0f);
    Finger(PointerInput::Kind::Up, {360, 490});
    Engine::Run(2);
    EXPECT_NEAR(view->Normalized().y, 1, 1e-3);
}
