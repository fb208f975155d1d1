#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/nav/NavAgent.h"
#include "engine/nav/Spline.h"

struct WaysTest : testing::Test {
    Context context;
    Tracked owner;
    std::string log;
    Follower* Rider(std::vector<Vector3> points, bool closed) {
        auto* way = GameObject::Create("way")->Add<Spline>();
        way->SetPoints(std::move(points), closed, Spline::Shape::Straight);
        auto* rider = GameObject::Create("rider")->Add<Follower>();
        rider->SetWay(way);
        rider->OnPoint().Add({&owner, [this](int point) { log += std::to_string(point); }});
        rider->OnEnd().Add({&owner, [this] { log += "e"; }});
        return rider;
    }
    void Run(int tenths) {
        while (tenths-- > 0) Engine::Step(0.1);
    }
};

TEST_F(WaysTest, RidersTellOfPointsAndRounds) {
    Follower* rider = Rider({{0, 0, 0}, {4, 0, 0}, {4, 0, 4}, {0, 0, 4}}, true);
    rider->SetSpeed(10);
    Run(17);
    EXPECT_EQ(std::exchange(log, ""), "1230e");
    EXPECT_NEAR(rider->Position(), 1, 1e-3f);
    rider->SetPart(0.5f);
    EXPECT_LT(glm::distance(rider->Object()->Position(), {4, 0, 4}), 1e-4f);
    rider->SetPaused(true);
    Run(5);
    EXPECT_EQ(rider->Position(), 8);
}

// A ship waits at its berth and sails back the way it came.
TEST_F(WaysTest, AtTheEndOfAnOpenWayRidersRestAndMayTurnRound) {
    Follower* ship = Rider({{0, 0, 0}, {5, 0, 0}, {10, 0, 0}}, false);
    ship->SetLoops(false);
    ship->SetSpeed(10);
    Run(20);
    EXPECT_EQ(std::exchange(log, ""), "12e");
    EXPECT_EQ(ship->Position(), 10);
    ship->SetSpeed(-10);
    Run(20);
    EXPECT_EQ(std::exchange(log, ""), "10e");
    EXPECT_EQ(ship->Position(), 0);
    Follower* copy = ship->Object()->Clone()->Get<Follower>();
    EXPECT_EQ(copy->Speed(), -10);
    EXPECT_EQ(copy->Way(), ship->Way());
}

TEST_F(WaysTest, WalkersGoRoundWhatStandsInTheirWay) {
    auto build = [](const char* text) { return Templates::Parse(text, "Floor.xml")->Build(); };
    auto* walker = build("<NavAgent at='-4 0 0' speed='3'/>")->Get<NavAgent>();
    EXPECT_TRUE(walker->WalkTo({-2, 0, 0}));  // no floor: straight
    Run(10);
    EXPECT_LT(glm::distance(walker->Object()->Position(), {-2, 0, 0}), 1e-3f);

    build("<NavFloor size='12 12'/>");
    build("<NavBlock at='0 0 0' size='1 2 6'/>");
    EXPECT_TRUE(walker->Warp({-4, 1, 0}));  // down to the ground
    EXPECT_NEAR(walker->Object()->Position().y, 0, 0.2f);
    EXPECT_FALSE(walker->Warp({40, 0, 0}));
    EXPECT_TRUE(walker->WalkTo({4, 0, 0}));
    float aside = 0;
    for (int i = 0; i < 100; ++i) {
        Run(1);
        Vector3 p = walker->Object()->Position();
        aside = std::max(aside, std::abs(p.z));
        EXPECT_FALSE(std::abs(p.x) < 0.4f && std::abs(p.z) < 2.9f) << p.x << " " << p.z;
    }
    EXPECT_GT(aside, 3);
    EXPECT_NEAR(walker->Object()->Position().x, 4, 0.3f);
    walker->SetEnabled(false);
    EXPECT_FALSE(walker->WalkTo({-4, 0, 0}));
    EXPECT_FALSE(walker->Warp({-4, 0, 0}));
    EXPECT_NEAR(walker->Object()->Position().x, 4, 0.3f);
    Vector3 ground;
    EXPECT_FALSE(Nav::Snap({13, 0, 0}, ground));
    EXPECT_TRUE(Nav::Snap({13, 0, 0}, ground, 10));
}

TEST_F(WaysTest, WalkersStepOutOfEachOthersWay) {
    auto build = [](const char* text) { return Templates::Parse(text, "Floor.xml")->Build(); };
    build("<NavFloor size='12 12'/>");
    auto *a = build("<NavAgent at='-4 0 0'/>")->Get<NavAgent>(), *b = build("<NavAgent at='4 0 0'/>")->Get<NavAgent>();
    a->WalkTo({4, 0, 0});
    b->WalkTo({-4, 0, 0});
    float nearest = 100;
    for (int i = 0; i < 300; ++i) {
        Engine::Step(1.0 / 60);
        nearest = std::min(nearest, glm::distance(a->Object()->Position(), b->Object()->Position()));
    }
    EXPECT_GT(nearest, a->Radius() + b->Radius() - 0.05f);
    EXPECT_NEAR(a->Object()->Position().x, 4, 0.3f);
    EXPECT_NEAR(b->Object()->Position().x, -4, 0.3f);
}
