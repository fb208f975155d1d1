// Damaged, senseless or hostile content: the game logs it and continues.
#include <gtest/gtest.h>

#include <filesystem>

#include "../models/TestPlayer.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiPainter.h"
#include "engine/ui/Widget.h"
#include "storage/TemporaryFolder.h"

namespace {
class HostileContentTest : public testing::Test {
protected:
    void SetUp() override { Log::SetQuiet(true); }
    void TearDown() override { Log::SetQuiet(false); }

    std::string Damaged(std::string text) {
        switch (random.Range(0, 4)) {
            case 0: return text.substr(0, size_t(random.Range(0, int(text.size()))));
            case 1: {
                std::string part = text.substr(0, size_t(random.Range(0, int(text.size()))));
                return text.insert(size_t(random.Range(0, int(text.size()))), part);
            }
            case 2: {
                int count = random.Range(1, 30);
                return text.erase(size_t(random.Range(0, int(text.size()))), size_t(count));
            }
            default:
                for (int i = random.Range(1, 8); i > 0; --i) text[size_t(random.Range(0, int(text.size())))] = char(random.Range(0, 256));
                return text;
        }
    }
    // A random value of the right form, often a senseless one.
    std::string Senseless(const FieldType& type) {
        using K = FieldType::Kind;
        static const char* const numbers[] = {"0", "-1", "0.0001", "1e9", "-1e9", "1e38", "-1e38", "nan", "inf"};
        static const char* const whole[] = {"0", "-1", "7", "1000", "-2147483648"};
        static const char* const texts[] = {"", "..", "../../../../etc/passwd", "/", "<b><size=999999>x", "%s%n{0}{1:F99999}", "\xff\xfe", "worker", "Child"};
        auto several = [&](int count) {
            std::string text;
            for (int i = 0; i < count; ++i) text += std::string(i ? " " : "") + numbers[random.Range(0, int(std::size(numbers)))];
            return text;
        };
        switch (type.kind) {
            case K::Bool: return random.Range(0, 2) ? "true" : "false";
            case K::Int:
            case K::Long: return whole[random.Range(0, int(std::size(whole)))];
            case K::Float:
            case K::Double: return several(1);
            case K::Vector2: return several(2);
            case K::Vector3: return several(3);
            case K::Vector4:
            case K::Rect: return several(4);
            case K::Color: return "#FF00FF80";
            case K::Enum: return std::string(type.enumName(random.Range(0, 4)));
            case K::Reference: return random.Range(0, 2) ? "Child" : "..";
            case K::List: {
                std::string text = Senseless(*type.element());
                for (int i = random.Range(0, 3); i > 0; --i) text += ", " + Senseless(*type.element());
                return text;
            }
            default: return texts[random.Range(0, int(std::size(texts)))];
        }
    }
    Context context;
    // To test other content, run with --gtest_shuffle --gtest_random_seed=N.
    Random random{uint64_t(11 + testing::UnitTest::GetInstance()->random_seed())};
};

// Creates a player, because some components need one.
struct Somebody : PlayerTest {
    Somebody() { Start(); }
    void TestBody() override {}
};

std::string ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
}  // namespace

// Fills fields of random component classes with senseless values: frames still run and can be drawn.
TEST_F(HostileContentTest, SurvivesSenselessAttributes) {
    Somebody plays;
    auto types = ComponentTypes::All();
    std::erase_if(types, [](const ComponentType* type) {  // leave out classes without fields, such as views, which need their own template
        for (; type; type = type->base)
            if (type->fields && !type->fields->fields.empty()) return false;
        return true;
    });
    UiPainter painter;
    int built = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string text = "<Canvas size='720 1280'><Object name='Parent' at='1 2'";
        std::map<std::string, std::string> attributes;
        std::string classes;
        for (int i = random.Range(1, 4); i > 0; --i) {
            const ComponentType* type = types[size_t(random.Range(0, int(types.size())))];
            std::string_view name = type->name;
            // S0 starts the whole game; no component's name begins with "Harbour" today.
            if (!type->create || name.starts_with("Harbour") || name == "S0") continue;
            classes += std::string(classes.empty() ? "" : " ") + type->name;
            for (const ComponentType* t = type; t; t = t->base)
                if (t->fields)
                    for (const Field& field : t->fields->fields)
                        if (random.Range(0, 2)) attributes[field.name] = Senseless(*field.type);
        }
        if (classes.empty()) continue;
        text += " has='" + classes + "'";
        for (auto& [name, value] : attributes) {
            std::string safe;
            for (char c : value) safe += c == '<' ? "&lt;" : std::string(1, c);
            text += " " + name + "='" + safe + "'";
        }
        text += "><Object name='Child' size='10 10'/></Object></Canvas>";
        SCOPED_TRACE(text);
        std::unique_ptr<Template> made;
        try {
            made = Templates::Parse(text, "Hostile.xml");
        } catch (const TemplateError&) {
            continue;
        }
        ++built;
        Ref<GameObject> root = made->Build();
        Engine::Run(0.1);
        UiFrame frame;
        painter.Paint(frame);
        if (root) root->Clone();
        Scenes::DestroyAll();
        Engine::Step(0.02);
    }
    EXPECT_GT(built, 300);  // otherwise this test checks nothing
}

TEST_F(HostileContentTest, SurvivesDamagedTemplates) {
    std::string page = ReadFile("content/templates/UI/MachinePanel.xml"), scene = ReadFile("content/scenes/Harbour.xml");
    ASSERT_FALSE(page.empty() || scene.empty());
    for (int round = 0; round < 400; ++round) {
        for (const std::string* text : {&page, &scene}) {
            try {
                Templates::Parse(Damaged(*text), "Damaged.xml")->Build();
            } catch (const TemplateError& e) {
                EXPECT_TRUE(std::string_view(e.what()).starts_with("Damaged.xml:")) << e.what();
            }
        }
        Engine::Step(0.02);
        Scenes::DestroyAll();
        Engine::Step(0.02);
    }
}

TEST_F(HostileContentTest, RefusesNamesThatLeadOutOfTheFolder) {
    TemporaryFolder folder;
    std::filesystem::create_directories(folder.path + "/content/Text");
    std::ofstream(folder.path + "/secret.txt") << "secret";
    std::ofstream(folder.path + "/content/index") << "tidemill content 1\nText\tout\t../secret.txt\t0\t0\t0\t\nText\ta/../../secret.txt\tsecret.txt\t0\t0\t0\t\n";
    Assets::SetFolders(folder.path + "/content", folder.path + "/player");
    for (const char* name : {"out", "../secret.txt", "a/../../secret.txt", "/etc/passwd", "..", ""}) EXPECT_FALSE(Assets::Read("Text", name)) << name;
}

TEST_F(HostileContentTest, RefusesRecursiveAndHugeTemplates) {
    TemporaryFolder folder;
    auto write = [&](const std::string& name, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder.path + "/" + name).parent_path());
        std::ofstream(folder.path + "/" + name) << text;
    };
    auto many = [](const std::string& tag) {
        std::string text = "<Object>";
        for (int i = 0; i < 100; ++i) text += "<" + tag + "/>";
        return text + "</Object>";
    };
    write("UI/Ring", "<Object>\n<Chain/></Object>");
    write("UI/Chain", "<Object>\n\n<Ring/></Object>");
    write("UI/Hundred", many("Object"));
    write("UI/TenThousand", many("Hundred"));
    write("UI/Million", many("TenThousand"));
    write("Anim/day", "@use night\nclip sun 1\n");
    write("Anim/night", "@use day\nclip moon 2\n");
    Assets::SetFolders("", folder.path);
    Log::Clear();
    EXPECT_EQ(Templates::Build("Ring"), nullptr);
    EXPECT_FALSE(Log::Find("Chain.xml:3: Ring uses itself").empty());
    EXPECT_EQ(Templates::Build("Million"), nullptr);
    EXPECT_FALSE(Log::Find("Million.xml:1: more than 100000 objects").empty());
    std::string deep;
    for (int i = 0; i < 200'000; ++i) deep += "<Object>";
    for (int i = 0; i < 200'000; ++i) deep += "</Object>";
    EXPECT_THROW(Templates::Parse(deep, "Deep.xml"), TemplateError);
    GameObject* sky = Templates::Parse("<ClipPlayer clips='day' play='moon'/>", "Sky.xml")->Build();
    EXPECT_EQ(sky->Get<ClipPlayer>()->Length("moon"), 2);
    Engine::Run(1);
}

// Splines without length or with loops, and followers that are too fast for them.
TEST_F(HostileContentTest, SurvivesSplinesWithoutLength) {
    for (auto points : {std::vector<Vector3>{}, {{1, 1, 1}}, {{1, 1, 1}, {1, 1, 1}}, {{0, 0, 0}, {1, 0, 0}, {0, 0, 0}}})
        for (bool loops : {false, true}) {
            Spline* way = GameObject::Create("Way")->Add<Spline>();
            way->SetPoints(points, loops);
            for (float speed : {1.0f, -1.0f, 1e9f, 0.0f}) {
                Follower* rider = GameObject::Create("Rider")->Add<Follower>();
                rider->SetSpline(way, 5);
                rider->SetSpeed(speed);
            }
        }
    Engine::Run(1);
    GameObject* top = GameObject::Create("Top");
    GameObject* below = GameObject::Create("Below", GameObject::Create("Middle", top));
    top->SetParent(below);  // an object can't be its own ancestor
    EXPECT_EQ(top->Parent(), nullptr);
    Engine::Run(1);
}
