#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/nav/NavAgent.h"
#include "world/logistics/UncrowdedPosition.h"

// The function takes the first position with space around it, or else the one with the most space.
TEST(UncrowdedPositionTest, PrefersPositionsAwayFromOthers) {
    Context context;
    GameObject* crowd = GameObject::Create("Crowd");
    auto stand = [crowd](float x) {
        GameObject* one = GameObject::Create("One", crowd);
        one->SetPosition({x, 1, 0});
        return one->Add<NavAgent>();
    };
    NavAgent* who = stand(4);
    stand(0);
    stand(3);
    struct {
        std::vector<float> offered;
        float taken;
    } cases[] = {{{0.5f, 3.2f, 5, 9}, 5}, {{1, 1.5f, 2.8f}, 1.5f}};
    for (const auto& c : cases) {
        size_t next = 0;
        EXPECT_EQ(UncrowdedPosition(*crowd, *who, [&] { return Vector3(c.offered[next++ % c.offered.size()], 0, 0); }).x, c.taken);
    }
}
