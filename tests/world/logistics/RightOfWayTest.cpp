#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/nav/NavAgent.h"
#include "engine/scene/Object.h"
#include "world/logistics/RightOfWayCom.h"

// The vehicle drives immediately when the road is free, and after four seconds at the latest.
TEST(RightOfWayTest, VehicleWaitsForPeopleAtMostFourSeconds) {
    Context context;
    auto* car = GameObject::Create("Car")->Add<RightOfWayCom>();
    auto* walker = GameObject::Create("Walker")->Add<NavAgent>();
    walker->SetSpeed(0.1f);
    Routine way = car->WaitForPeople();
    EXPECT_FALSE(way.IsRunning());
    for (bool stepsAside : {false, true}) {
        walker->Object()->SetPosition({0, 0, 6});
        walker->WalkTo({0, 0, 9});
        way = car->WaitForPeople();
        Engine::Run(3.5);
        EXPECT_TRUE(way.IsRunning());
        if (stepsAside) walker->Object()->SetPosition({9, 0, 6});
        Engine::Run(stepsAside ? 0.1 : 0.6);
        EXPECT_FALSE(way.IsRunning());
    }
}
