#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"

namespace {
class RowView : public Component {
    REFLECTED
public:
    Ref<Text> title;
    std::vector<Ref<Image>> pictures;
    float speed = 1;
    glm::ivec3 crates{0};
    Quaternion turned{1, 0, 0, 0};
    bool bound = false;
    void Awake() override { bound = title && pictures.size() == 2; }
};
}  // namespace
FIELDS_OF(RowView, Component, title, pictures, speed, crates, turned)

TEST(TemplateTest, BindsReferencesBeforeTheFirstStep) {
    Context context;
    auto made = Templates::Parse(R"(
        <Image name="Row" size="640 120" has="RowView" title="Title" pictures="Left, Left/Small" speed="2.5" crates="3 2 4" turned="0 90 0">
          <Image name="Left" anchor="left" at="50 0" size="88 88"><Image name="Small" size="8 8"/></Image>
          <Text name="Title" stretch="100 10 20 30" fontSize="30" color="#FF0000"/>
        </Image>)", "Row.xml");
    GameObject* row = made->Build();
    auto* view = row->Get<RowView>();
    ASSERT_NE(view, nullptr);
    EXPECT_TRUE(view->bound);
    EXPECT_EQ(view->speed, 2.5f);
    EXPECT_EQ(view->crates, glm::ivec3(3, 2, 4));
    EXPECT_LT(glm::distance(view->turned * Vector3(0, 0, 1), {1, 0, 0}), 1e-5f);
    EXPECT_EQ(view->title->Color(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(row->Find("Left")->LocalPosition(), Vector3(-270, 0, 0));
    UiRect* title = row->Find("Title")->Rect();
    EXPECT_EQ(title->Size(), Vector2(520, 80));
    EXPECT_EQ(row->Find("Title")->LocalPosition(), Vector3(40, 10, 0));
}

TEST(TemplateTest, BuildsTwoComponentsOfOneClass) {
    Context context;
    auto made = Templates::Parse(R"(
        <Object has="RowView">
          <component is="RowView" speed="2"/>
          <component is="RowView" speed="3"/>
        </Object>)", "Two.xml");
    std::string speeds;
    for (RowView* view : made->Build()->GetAll<RowView>()) speeds += fmt::format("{} ", view->speed);
    EXPECT_EQ(speeds, "2 3 ");
}

TEST(TemplateTest, ReportsMistakesWithFileAndLine) {
    Context context;
    struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"<Image\n><Text colour='#FF0000'/></Image>", "Bad.xml:2: Text has no attribute 'colour'"},
        {"<Object>\n<Boat/></Object>", "Bad.xml:2: there is no component or template 'Boat'"},
        {"<Object has='Anchor'/>", "Bad.xml:1: there is no component 'Anchor'"},
        {"<Text fontSize='big'/>", "Bad.xml:1: fontSize: 'big' is not a number"},
        {"<Text fontSize='1 2'/>", "Bad.xml:1: fontSize: '1 2' is not a number"},
        {"<Object at='1 2 3 4'/>", "Bad.xml:1: at: '1 2 3 4' is not three numbers"},
        {"<Object><part path='Sail'/></Object>", "Bad.xml:1: Object has no part 'Sail'"},
        {"<Bad/>", "Bad.xml:1: Bad uses itself"},
        {"<Object>\n\n</Objec>", "Bad.xml:3: Start-end tags mismatch"},
        {"", "Bad.xml:1: "},
    };
    for (auto& c : cases) {
        try {
            Templates::Parse(c.text, "Bad.xml");
            ADD_FAILURE() << "no error for " << c.text;
        } catch (const TemplateError& e) {
            EXPECT_TRUE(std::string_view(e.what()).starts_with(c.error)) << e.what();
        }
    }
}
