#include "WidgetFixture.h"
#include "spare/widgets/MarqueeMoveCom.h"
#include "spare/widgets/PageView.h"
#include "spare/widgets/ScrollLimiterRect.h"

struct ScrollingTest : WidgetFixture {};

TEST_F(ScrollingTest, StopsAtTheNearestStep) {
    struct {
        float drag, rests;  // as multiples of 100 units
    } cases[] = {{-1.4f, -1}, {-1.6f, -2}, {0.7f, 0}, {-9, -6}};
    for (auto c : cases) {
        GameObject* ui = Build(R"(<Image name="View" size="300 300"/>
            <Image name="Content" size="900 300"><component is="ScrollLimiterRect" viewport="../View" horizonGap="100" vertical="false"/></Image>)");
        UiRect* content = ui->Find("Content")->Rect();
        EXPECT_EQ(content->AnchoredPosition().x, 300);
        Engine::Step(0.02);
        Drag({360, 640}, {c.drag * 100, 0});
        Engine::Run(3);
        EXPECT_NEAR(content->AnchoredPosition().x, 300 + c.rests * 100, 0.01) << c.drag;
        ui->Destroy();
    }
}

TEST_F(ScrollingTest, ScrollsToTheSelectedItem) {
    GameObject* ui = Build(R"(<Image name="View" size="100 100"/>
        <Row name="Content" size="320 100" gap="10"><component is="ScrollLimiterList" viewport="../View" item="Item" itemCount="3" vertical="false"/><Image name="Item" size="100 100"/></Row>)");
    auto* list = ui->Find("Content")->Get<ScrollLimiterList>();
    Engine::Step(0.02);
    list->Select(2);
    Engine::Run(3);
    EXPECT_NEAR(ui->Find("Content")->Rect()->AnchoredPosition().x, -110, 0.01);
    list->Select(3);
    Engine::Run(1);
    EXPECT_NEAR(ui->Find("Content")->Rect()->AnchoredPosition().x, -110, 0.01);
    EXPECT_THROW(list->SetItemCount(9), std::runtime_error);
}

namespace {
struct Map : Tracked, IPages {
    int shown = 0;
    void ShowPage(int page) override { shown = page; }
    void OnDragPages(bool) override {}
    int CurrentPage() override { return 3; }
};
}  // namespace

TEST_F(ScrollingTest, ChoosesAPageOnRelease) {
    GameObject* ui = Build(R"(<Image name="View" size="400 300"><component is="ScrollView" content="Content" horizontal="true" vertical="false" inertia="false"/>
        <component is="PageView"/><Object name="Content"><Image size="10 10"/><Image size="10 10"/><Image size="10 10"/></Object></Image>)");
    Map map;
    auto* pages = ui->Find("View")->Get<PageView>();
    std::string changes;
    pages->OnPageChanged = {owner, [&](int page) { changes += std::to_string(page); }};
    pages->Init(&map, 1);
    EXPECT_EQ(map.shown, 3);
    Drag({360, 640}, {-230, 0});
    EXPECT_EQ(map.shown, 3);
    pages->pageTo(0);
    Drag({360, 640}, {-150, 0});
    EXPECT_EQ(map.shown, 1);
    pages->pageTo(3);
    pages->MoveCurrent();
    EXPECT_EQ(map.shown, 3);
    EXPECT_EQ(changes, "202");
}

TEST_F(ScrollingTest, MarqueeMovesOnlyLongTexts) {
    GameObject* ui = Build(R"(<Object name="Area" size="200 40"><Object name="L" anchor="left"/><Object name="R" anchor="right"/>
        <Text name="Txt" size="500 40"><component is="MarqueeMoveCom" targetLeft="../L" targetRight="../R" moveSpeed="1"/>
          <Object name="Left" anchor="left"/><Object name="Right" anchor="right"/></Text></Object>)");
    GameObject* text = ui->Find("Area/Txt");
    auto* marquee = text->Get<MarqueeMoveCom>();
    auto x = [&](const char* path) { return ui->Find(path)->Position().x; };
    text->Get<Text>()->SetText("A long name");
    Engine::Run(0.2);
    EXPECT_TRUE(marquee->IsMoving());
    EXPECT_NEAR(x("Area/Txt/Left"), x("Area/L"), 0.15);  // first shows the text's beginning
    Engine::Run(2.4);  // 300 units take 2.34 s
    EXPECT_FALSE(marquee->IsMoving());
    EXPECT_NEAR(x("Area/Txt/Left"), x("Area/L"), 1e-3);
    Engine::Run(1);
    EXPECT_TRUE(marquee->IsMoving());
    text->Rect()->SetWidth(100);
    text->Get<Text>()->SetText("Short");
    Engine::Run(0.2);
    EXPECT_FALSE(marquee->IsMoving());
    EXPECT_NEAR(x("Area/Txt"), x("Area"), 1e-4);
}

TEST_F(ScrollingTest, AutoMoveStepsToTheEndAndPauses) {
    GameObject* ui = Build(R"(<Object name="Place" anchor="left" size="200 40" has="AutoMove" target="Txt" maskTarget="."><Text name="Txt" anchor="left" pivot="left" size="210 40"/></Object>)");
    UiRect* text = ui->Find("Place/Txt")->Rect();
    auto x = [&] { return text->AnchoredPosition().x; };
    Engine::Run(1);
    EXPECT_EQ(x(), 0);
    Engine::Run(0.65);
    EXPECT_EQ(x(), -6);
    Engine::Run(2);
    EXPECT_EQ(x(), -11);
    Engine::Run(1);
    EXPECT_NEAR(x(), -5, 1);  // the text has started again from its beginning
    text->SetWidth(100);
    Engine::Step(0.02);
    EXPECT_EQ(x(), 50);
}

TEST_F(ScrollingTest, HDFontComKeepsTheVisibleSize) {
    GameObject* ui = Build(R"(<Text name="T" size="100 40" fontSize="20" has="HDFontCom"><Object name="Icon" at="30 0"/></Text>)");
    GameObject *text = ui->Find("T"), *icon = text->Child(0);
    text->SetLocalScale(Vector3(0.8f));
    Vector3 place = icon->Position();
    auto* font = text->Get<HDFontCom>();
    font->Record();
    font->MakeHD(2);
    EXPECT_EQ(font->HDPlus, 2);
    EXPECT_EQ(text->Get<Text>()->FontSize(), 40);
    EXPECT_EQ(text->LocalScale().x, 0.4f);
    EXPECT_NEAR(glm::distance(icon->Position(), place), 0, 1e-5);
    font->OnReset();
    EXPECT_EQ(text->Get<Text>()->FontSize(), 20);
    EXPECT_EQ(text->LocalScale().x, 0.8f);
    EXPECT_EQ(text->Rect()->Size().x, 100);
}
