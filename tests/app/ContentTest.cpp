// Builds the templates in UI, Prefab, World and Effect, and all scenes, and runs each for a moment. The log must stay free of errors and warnings.
#include <filesystem>

#include "GameTest.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"

namespace {
class ContentTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Start();
        Engine::Run(0.5);  // until the texts are loaded
        Log::Clear();
    }
    void ExpectNoComplaint(const std::string& name) {
        for (const char* kind : {"error: ", "warning: "})
            for (const std::string& line : Log::Find(kind)) ADD_FAILURE() << name << ": " << line;
        Log::Clear();
    }
};
}  // namespace

TEST_F(ContentTest, EveryTemplateOpens) {
    int count = 0;
    for (const char* kind : {"UI", "Prefab", "World", "Effect"})
        for (const std::string& name : Assets::Names(kind)) {
            const Template* made = Templates::Find(kind, name);
            ASSERT_TRUE(made) << name;
            Ref<GameObject> root = made->Build(std::string_view(kind) == "UI" ? Scenes::FindFirst<Canvas>()->Object() : nullptr);
            Engine::Run(0.2);
            if (root) root->Destroy();
            Engine::Step(0.02);
            ExpectNoComplaint(name);
            ++count;
        }
    EXPECT_GT(count, 20);
}

TEST_F(ContentTest, EverySceneOpens) {
    RunUntil(InHarbour, 10);  // wait until the start-up has loaded its own scene
    for (const std::string& name : Assets::Names("Scene")) {
        Scenes::Load(name);
        Engine::Run(1);
        ExpectNoComplaint(name);
    }
}

// People who pass the game on need the full terms and the copyright holder, not only the licence's name.
TEST(LicencesTest, AllHaveTheirFullText) {
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator("build/content/Licence")) {
        std::ifstream text(file.path());
        std::string all{std::istreambuf_iterator<char>(text), {}};
        for (const char* part : {"Copyright", "Permission is hereby granted", "WITHOUT WARRANTY OF ANY KIND"})
            EXPECT_NE(all.find(part), std::string::npos) << file.path() << " lacks \"" << part << '"';
        ++count;
    }
    EXPECT_GE(count, 3);
}
