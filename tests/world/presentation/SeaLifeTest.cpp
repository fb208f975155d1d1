// The fish near the surface and people's moods, in the running harbour.
#include "../../app/GameTest.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "models/DataStatic.h"
#include "world/presentation/EmojiCom.h"
#include "world/presentation/SeaFish.h"

// Runs the harbour and compares fish positions and visible moods before and after some time has
// passed. The fish tests hold Refs, which become false when a fish is gone, so a copied list stays
// usable while the school changes. The mood test depends on the order of its calls and on the time
// since earlier moods.
struct SeaLifeTest : HarbourTest {
};

TEST_F(SeaLifeTest, TapScaresOnlyNearbyFish) {
    auto* school = Scenes::Find("JumpingFish")->Get<RandomFastMove>();
    ASSERT_GE(school->Items().size(), 3u);
    Engine::Run(2);  // the fish swim apart
    auto place = [](const Ref<RandomFastMoveItemCom>& fish) { return fish->Object()->Position(); };
    // A copy, so that each index keeps meaning the same fish as in `before`.
    std::vector<Ref<RandomFastMoveItemCom>> fish = school->Items();
    std::vector<Vector3> before;
    for (const auto& one : fish) before.push_back(place(one));
    // Just beside the first fish, towards positive x, so that this fish must flee towards negative
    // x.
    Vector3 tap = before[0] + Vector3(1, 0, 0);
    school->OnClick(tap);
    Engine::Run(0.3);
    for (size_t i = 0; i < fish.size(); ++i) {
        bool isNear = glm::distance(Vector2(before[i].x, before[i].z), Vector2(tap.x, tap.z)) <= 6;
        // Works in both directions: fish within 6 of the tap move more than 2, the others don't.
        EXPECT_EQ(glm::distance(before[i], place(fish[i])) > 2, isNear) << i;
    }
    EXPECT_LT(place(fish[0]).x, before[0].x);
}

// Fish come and go for a long time without filling the sea.
TEST_F(SeaLifeTest, FishDiveAndDoNotFillTheSea) {
    auto* school = Scenes::Find("JumpingFish")->Get<RandomFastMove>();
    std::vector<Ref<RandomFastMoveItemCom>> first = school->Items();
    size_t most = 0;
    // 15 minutes, with the number of fish sampled every 10 seconds.
    for (int i = 0; i < 90; ++i) {
        Engine::Run(10);
        most = std::max(most, school->Items().size());
    }
    // All the first fish have left, and the school lists none that are gone.
    for (const auto& fish : first) EXPECT_FALSE(fish);
    for (const auto& fish : school->Items()) EXPECT_TRUE(fish);
    EXPECT_GT(most, 8u);
    EXPECT_LE(most, 36u + 5);
}

TEST_F(SeaLifeTest, RandomMoodsComeAtLeastThreeSecondsApart) {
    GameObject* somebody = Templates::Parse("<Object has='EmojiCom'/>", "Somebody.xml")->Build();
    auto* mood = somebody->Get<EmojiCom>();
    // Each visible mood is an active child.
    auto shown = [somebody] {
        auto faces = somebody->Children();
        return std::count_if(faces.begin(), faces.end(), [](const GameObject* face) { return face->ActiveSelf(); });
    };
    for (int i = 0; i < 3; ++i) mood->PlayRandomEmoji();
    EXPECT_EQ(shown(), 1);
    // The face has gone, but the three seconds aren't over.
    Engine::Run(2.5);
    EXPECT_EQ(shown(), 0);
    mood->PlayRandomEmoji();
    EXPECT_EQ(shown(), 0);  // random moods come at least three seconds apart
    mood->PlayEmoji(2);     // PlayEmoji() shows one immediately
    mood->PlayEmoji(99);
    EXPECT_EQ(shown(), 1);
    somebody->SetActive(false);
    somebody->SetActive(true);
    Engine::Run(2.5);
    // This flag is shared with the rest of the game, so it has to be reset below.
    DataStatic::isSceneChange() = true;
    mood->PlayRandomEmoji();
    EXPECT_EQ(shown(), 0);
    DataStatic::isSceneChange() = false;
    mood->PlayRandomEmoji();
    // The first random mood was 5 seconds ago, but PlayEmoji() showed one only 2.5 seconds ago.
    EXPECT_EQ(shown(), 0);
    Engine::Run(3.1);
    mood->PlayRandomEmoji();
    EXPECT_EQ(shown(), 1);
}
