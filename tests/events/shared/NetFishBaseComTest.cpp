// How animals in event worlds move.
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "events/shared/NetFishBaseCom.h"

struct NetFishBaseComTest : testing::Test {
    Context context;
    NetFishBaseCom* fish = Templates::Parse("<Object has='NetFishBaseCom'/>", "Fish.xml")->Build()->Get<NetFishBaseCom>();
    std::vector<Vector3> points{{0, 1, 0}, {4, 1, 0}, {0, 1, 3}};
};

TEST_F(NetFishBaseComTest, SwimsFromPointToPointHeadFirst) {
    fish->MoveStart(points);
    std::vector<int> visits(points.size());
    int last = -1;
    for (int i = 0; i < 6000; ++i) {
        Vector3 before = fish->Object()->Position();
        Engine::Run(0.1);
        Vector3 way = fish->Object()->Position() - before;
        EXPECT_LT(glm::length(way), 0.1f * 1.7f) << "the fish must not jump, but does after " << i / 10 << " s";
        bool isFast = glm::length(way) > 0.08f;
        EXPECT_TRUE(!isFast || glm::dot(fish->Object()->Forward(), glm::normalize(way)) > 0.95f) << "after " << i / 10 << " s";
        for (int p = 0; p < int(points.size()); ++p)
            if (p != last && glm::distance(fish->Object()->Position(), points[size_t(p)]) < 0.01f) ++visits[size_t(last = p)];
    }
    for (int count : visits) EXPECT_GT(count, 10);
}

TEST_F(NetFishBaseComTest, StandsStillWhileItIsHidden) {
    fish->MoveStart(points);
    while (fish->MoveState->CurrentBiologicalState != NetFishMoveState::BiologicalState::Moving) Engine::Run(0.1);
    Engine::Run(1);
    fish->Object()->SetActive(false);
    Vector3 place = fish->Object()->Position();
    Engine::Run(20);
    EXPECT_EQ(fish->Object()->Position(), place);
    fish->Object()->SetActive(true);
    fish->MoveStart({points[1], points[2]});
    Engine::Run(60);
    EXPECT_GT(fish->Object()->Position().x + fish->Object()->Position().z, 2.9f);  // the fish is between its new points, not the old ones
}
