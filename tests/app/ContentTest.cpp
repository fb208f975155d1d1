// Builds the templates in UI, Prefab, World and Effect, and all scenes, and runs each for a moment. The log must stay free of errors and warnings.
#include <filesystem>

#include "GameTest.h"
#include "app/badges/RedPointManager.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "framework/badges/BadgeRule.h"
#include "framework/badges/RedPointHandler.h"
#include "shop/ShopContents.h"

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

// If no rule sets a badge's path or a path below it, the badge never appears.
TEST_F(ContentTest, RulesSetThePathOfEveryBadge) {
    RunUntil(InHarbour, 10);
    std::map<std::string, std::string> users;  // for each path, where it is used
    for (int tab = ShopTab::Offer; tab <= ShopTab::NetFishPearl; ++tab) users[ShopTab{ShopTab::Kind(tab)}.Badge()] = "a tab of the shop";
    GameObject* hidden = GameObject::Create("Hidden");  // keeps badges from registering their paths
    hidden->SetActive(false);
    for (const char* kind : {"UI", "Prefab", "World"})
        for (const std::string& name : Assets::Names(kind))
            for (const RedPointCom* badge : Templates::Find(kind, name)->Build(hidden)->GetAllInChildren<RedPointCom>(true)) users[badge->path] = name;
    users.erase("");  // a badge whose path is set by code
    EXPECT_GT(users.size(), 20u);

    for (const auto& [path, user] : users) CFramework::RedPointHandler::UnRegister(path);
    for (GameType world : {GameType::Normal, GameType::Town, GameType::Aquarium, GameType::Christmas, GameType::LegoLand, GameType::NetFish}) {
        AppStatic().GameType = world;
        RedPointManager::Inst().InspectAll();
        RedPointManager::Inst().InspectOrder(eRedPointType::None);
        BadgeRule::CheckAll();
    }
    for (const auto& [path, user] : users) EXPECT_TRUE(CFramework::RedPointHandler::HasNode(path)) << user << " has a badge with the path \"" << path << "\", which no rule sets";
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
    EXPECT_GE(count, 4) << "fonts, icons and the sound font have their licences";
}
