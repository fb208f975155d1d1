#include "spare/words/OrrinExtension.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/data/Json.h"
#include "engine/physics/Collider.h"

using namespace OrrinExtension;

namespace {
struct OrrinExtensionTest : testing::Test {
    Context fresh;
    GameObject *r = GameObject::Create("R"), *a = GameObject::Create("A", r), *b = GameObject::Create("B", r), *c = GameObject::Create("C", a);

    BoxCollider* Box(const char* name, Vector3 place, Vector3 size = {1, 1, 1}) {
        GameObject* object = GameObject::Create(name);
        object->SetPosition(place);
        auto* box = object->Add<BoxCollider>();
        box->SetSize(size);
        return box;
    }
    std::string Names(const std::vector<BoxCollider*>& boxes) {
        std::string names;
        for (BoxCollider* box : boxes) names += box->Name();
        return names;
    }
};
}  // namespace

TEST_F(OrrinExtensionTest, WalksTheTreeLevelByLevel) {
    b->SetActive(false);
    std::string seen;
    IterateGameObject(r, [&](GameObject* object, const std::string& path) {
        seen += object->Name() + "(" + path + ")";
        if (object == a) GameObject::Create("late", a);
    });
    EXPECT_EQ(seen, "R()A(A)B(B)C(A/C)");
    std::string up;
    IterateParentGo(c, [&](GameObject* object) { up += object->Name(); });
    EXPECT_EQ(up, "CAR");
    EXPECT_EQ(GetPath(b, c), "R/A/C");
    EXPECT_EQ(GetPathToRoot(c), "R/A/C");
}

TEST_F(OrrinExtensionTest, ChangesChildrenAndFindsComponentsInParents) {
    SetAllLayer(r, 5);
    EXPECT_EQ(c->Layer(), 5);
    r->SetLocalScale({3, 3, 3});
    GameObject* made = CreateGameObject(r, "Made");
    EXPECT_EQ(made->LocalScale(), Vector3(1));
    auto* box = GetMissingComponent<BoxCollider>(a);
    EXPECT_EQ(GetMissingComponent<BoxCollider>(a), box);
    EXPECT_EQ(GetComFromParent<BoxCollider>(a), box);
    EXPECT_EQ(GetParentComponent<BoxCollider>(a), nullptr);
    EXPECT_EQ(GetParentComponent<BoxCollider>(c), box);
    DeleteAllChildren(r);
    EXPECT_EQ(r->ChildCount(), 0);
    EXPECT_TRUE(c->IsGone());
}

TEST_F(OrrinExtensionTest, TurnsAndMeasuresOnTheGround) {
    r->SetPosition({0, 1, 0});
    LookAtXZ(r, {5, 9, 0});
    EXPECT_NEAR(glm::distance(r->Forward(), Vector3(1, 0, 0)), 0, 1e-5f);
    LookAtXZLerp(r, {0, 0, 5}, 0.5f);
    EXPECT_NEAR(r->Angles().y, 45, 1e-3f);
    LookAtLerp(r, {0, 9, 0}, 1);
    EXPECT_NEAR(r->Forward().y, 1, 1e-5f);
    EXPECT_EQ(DistanceXZ({0, 50, 0}, {3, 0, 4}), 5);
    EXPECT_EQ(DistanceXY({0, 0, 50}, {3, 4, 0}), 5);
    EXPECT_NEAR(GetZRotAngle(Math::FromEuler({0, 0, -90})), 270, 1e-3f);
}

TEST_F(OrrinExtensionTest, FindsTheGroundOfALayer) {
    Box("floor", {0, 1, 0}, {10, 2, 10})->Object()->SetLayer(4);
    Box("cellar", {0, -5, 0}, {10, 2, 10})->Object()->SetLayer(4);
    Box("roof", {0, 20, 0}, {10, 1, 10})->Object()->SetLayer(5);
    EXPECT_NEAR(GetGroundPos({1, 7, 2}, 4).y, 2.03f, 1e-3f);
    EXPECT_EQ(GetGroundPos({50, 7, 2}, 4), Vector3(50, 7, 2));
}

TEST_F(OrrinExtensionTest, FindsObjectsInAnArea) {
    Box("1", {0, 0, 2.4f});
    Box("2", {0, 0, 2.6f});
    Box("3", {3, 0, 3});
    Box("4", {0, 0, -1});
    EXPECT_EQ(Names(CheckInSphere<BoxCollider>({0, 0, 0}, 4)), "14") << "the radius is half of 4, and boxes extend by half a unit";
    // A sector of 60 degrees, 6 units long.
    EXPECT_EQ(Names(CheckInTriangle<BoxCollider>({0, 0, 0}, {0, 0, 6}, 60)), "12");
    EXPECT_EQ(Names(CheckInTriangle<BoxCollider>({0, 0, 0}, {0, 0, 6}, 100)), "123");
    EXPECT_EQ(Names(CheckInRect<BoxCollider>({0, 0, 0}, {0, 0, 2.5f}, 2)), "1");
    EXPECT_EQ(Names(CheckInRect<BoxCollider>({0, 0, 0}, {0, 0, 6}, 6.1f)), "321");
}

TEST(OrrinExtension, FindsPointsInAreasSeenFromAbove) {
    std::vector<Vector3> triangle = {{0, 0, 0}, {2, 5, 0}, {0, 9, 2}};
    struct { float x, z; bool inside; } cases[] = {
        {0.5f, 0.5f, true}, {1, 1, true}, {1.005f, 1, true}, {1.5f, 1.5f, false}, {-0.005f, 1, false}, {0, 0, true}, {3, 1, false}};
    for (const auto& c : cases) EXPECT_EQ(IsInArea({c.x, 77, c.z}, triangle), c.inside) << c.x << " " << c.z;
    EXPECT_FALSE(IsInArea({0, 0, 0}, {{0, 0, 0}, {1, 0, 1}}));
    EXPECT_FALSE(IsPointOnEdge({1, 1}, {1, 1}, {1, 1}, 0.1f));
    EXPECT_TRUE(IsINTriangle({0.5f, 3, 0.5f}, triangle[0], triangle[1], triangle[2]));
    EXPECT_TRUE(IsINTriangle({1.002f, 3, 1}, triangle[0], triangle[1], triangle[2])) << "a point slightly outside counts as inside";
    EXPECT_FALSE(IsINTriangle({1.5f, 3, 1.5f}, triangle[0], triangle[1], triangle[2]));

    EXPECT_EQ(GetVerticalPointOfLine({3, 7, 5}, {0, 0, 0}, {10, 0, 0}), Vector3(3, 7, 0));
    Vector3 foot = GetVerticalPointOfLine({4, 7, 0}, {0, 0, 0}, {5, 0, 5});
    EXPECT_NEAR(glm::distance(foot, Vector3(2, 7, 2)), 0, 1e-5f);
}

TEST_F(OrrinExtensionTest, FadesIntoAClipWhileAnotherFadeRuns) {
    TemporaryFolder folder;
    std::filesystem::create_directories(folder.path + "/Anim");
    std::ofstream(folder.path + "/Anim/gull") << "clip fly 2 loop\n  Body turn 0: 0 0 0, 2: 0 20 0\nclip rest 4\n  Body turn 0: 0 0 0\n";
    Assets::SetFolders("", folder.path);
    auto gull = Templates::Parse("<Object><component is='ClipPlayer' clips='gull' play='fly'/></Object>", "Gull.xml");
    auto* clips = gull->Build()->Get<ClipPlayer>();
    clips->Play("fly", 1, 1);
    ForceCrossFade(*clips, "rest", 0.25f, 0.5f);
    EXPECT_TRUE(clips->IsPlaying("rest"));
    EXPECT_FLOAT_EQ(clips->NormalizedTime(), 0.5f);
    Engine::Run(1);
    EXPECT_NEAR(clips->NormalizedTime(), 0.75f, 0.01f);
}

TEST(OrrinExtension, ReadsParametersOnlyAsTheirOwnType) {
    Json parameters = *Json::Parse(R"({"whole":5,"part":5.5,"text":"x"})");
    EXPECT_EQ(GetDouble(parameters, "part"), 5.5);
    EXPECT_EQ(GetDouble(parameters, "whole"), std::nullopt);
    EXPECT_EQ(GetString(parameters, "text"), "x");
    EXPECT_EQ(GetString(parameters, "none"), std::nullopt);
    EXPECT_EQ(SubStringFromStartToEnd("grüße", 2, 4), "üß");
    EXPECT_THROW(SubStringFromStartToEnd("ab", 1, 3), std::out_of_range);
}
