// Everything that ships opens: each template and each scene is built and runs for a moment, and nothing in the log complains.
#include <gtest/gtest.h>

#include "app/Game.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/ui/Widget.h"

namespace {
class ContentTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(std::filesystem::exists("build/content/index")) << "build the content first: ./test";
        GameSettings settings;
        settings.content = "build/content";
        settings.store = KeyValueStore::InMemory();
        game = std::make_unique<Game>(settings);
        Engine::Run(0.1);
        Log::Clear();
    }
    void ExpectNoComplaint(const std::string& name) {
        for (const char* kind : {"error: ", "warning: "})
            for (const std::string& line : Log::Find(kind)) ADD_FAILURE() << name << ": " << line;
        Log::Clear();
    }
    std::unique_ptr<Game> game;
};
}  // namespace

TEST_F(ContentTest, EveryTemplateOpens) {
    int count = 0;
    for (const char* kind : {"UI", "Prefab", "Effect"})
        for (const std::string& name : Assets::Names(kind)) {
            const Template* made = Templates::Find(kind, name);
            ASSERT_TRUE(made) << name;
            GameObject* root = made->Build(std::string_view(kind) == "UI" ? Scenes::FindFirst<Canvas>()->Object() : nullptr);
            Engine::Run(0.2);
            if (!root->IsGone()) root->Destroy();
            Engine::Step(0.02);
            ExpectNoComplaint(name);
            ++count;
        }
    EXPECT_GT(count, 20);
}

TEST_F(ContentTest, EverySceneOpens) {
    for (const std::string& name : Assets::Names("Scene")) {
        Scenes::Load(name);
        Engine::Run(1);
        ExpectNoComplaint(name);
    }
}
