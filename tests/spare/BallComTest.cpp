/*
 * Throws a ball onto a flat floor and follows it through its states from Flying to Rolling to
 * Stop, then checks the bounce formula on its own. Callbacks collect the x of the landings and the
 * y of the tops while the engine runs, and the numbers are compared afterwards.
 */
#include "spare/geometry/BallCom.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"

using CFramework::BallCom;

TEST(BallCom, BouncesLowerEachTimeThenRollsAndStops) {
    Context fresh;
    GameObject* floor = GameObject::Create("floor");
    // The box is 2 high with its centre at y -1, so the ground is at y 0.
    floor->Add<BoxCollider>()->SetSize({200, 2, 200});
    floor->SetPosition({0, -1, 0});
    GameObject* object = GameObject::Create("ball");
    object->SetPosition({5, 0.08f, 5});
    auto* ball = object->Add<BallCom>();
    std::vector<float> landings, tops;
    ball->falldownCallback = {NoOwner, [&](Vector3 place) { landings.push_back(place.x); }};
    ball->turndownCallback = {NoOwner, [&](Vector3 place) { tops.push_back(place.y); }};

    ball->FlyTo({8, 0.08f, 5}, 1, 0);
    EXPECT_FLOAT_EQ(ball->GetFullTime(), 1);
    Engine::Run(0.25);
    EXPECT_NEAR(ball->GetRadarPercent(), 0.25, 0.01);
    Engine::Run(20);
    EXPECT_EQ(ball->State(), BallCom::BallState::Stop);
    EXPECT_NEAR(object->Position().y, 0.08, 1e-3);

    ASSERT_GE(landings.size(), 3u);
    EXPECT_NEAR(landings[0], 8, 0.1);
    // After a bounce, 0.7 of the time and 0.6 of the horizontal speed are left.
    EXPECT_NEAR(landings[1] - landings[0], 3 * 0.7 * 0.6, 0.15);
    ASSERT_GE(tops.size(), 2u);
    // A flight of 1 s under gravity 10 rises 10 * 1 * 1 / 8 = 1.25; with 0.7 of the time, 0.49 of
    // that height is left.
    EXPECT_NEAR(tops[0], 0.08 + 1.25, 0.02);
    EXPECT_NEAR(tops[1], 0.08 + 1.25 * 0.49, 0.05);

    // A flat, fast throw soon stays on the ground and rolls.
    ball->FlyTo(object->Position() + Vector3(0, 0, 3), 0.1f, 0);
    // Short steps catch the change of state soon after it happens; the limit of 200 ends the wait
    // after 2 s.
    for (int i = 0; i < 200 && ball->State() == BallCom::BallState::Flying; ++i) Engine::Run(0.01);
    ASSERT_EQ(ball->State(), BallCom::BallState::Rolling);
    float rollsFrom = object->Position().z;
    size_t before = landings.size();
    Engine::Run(2);
    EXPECT_EQ(ball->State(), BallCom::BallState::Stop);
    EXPECT_GT(object->Position().z, rollsFrom + 0.3f);
    EXPECT_EQ(landings.size(), before);
}

TEST(BallCom, CalculatesABounce) {
    Context fresh;
    auto* ball = GameObject::Create("ball")->Add<BallCom>();
    // The vertical speed is mirrored from -7 to 7: the flight lasts 2 * 7 / 10 = 1.4 s, rises 49 /
    // 20 = 2.45 and covers 2 * 1.4 = 2.8 in x.
    Radar bounce = ball->GetRebound({1, 2, 3}, {2, -7, 0}, 10);
    EXPECT_FLOAT_EQ(bounce.GetFullTime(), 1.4f);
    EXPECT_NEAR(bounce.GetVertex().y, 2 + 2.45f, 1e-5f);
    EXPECT_NEAR(bounce.GetEndPoint().x, 1 + 2.8f, 1e-5f);
}
