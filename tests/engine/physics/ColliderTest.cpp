#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"

namespace {
class Gate : public Component {
    REFLECTED
public:
    std::string log;
    void OnTriggerEnter(Collider& c) override { log += "+" + c.Name(); }
    void OnTriggerStay(Collider&) override { log += "."; }
    void OnTriggerExit(Collider& c) override { log += "-" + c.Name(); }
};
class Bell : public Component, public IOnClick {
    REFLECTED
public:
    int rings = 0;
    void OnClick() override { ++rings; }
};
}  // namespace
FIELDS_OF(Gate, Component)
FIELDS_OF(Bell, Component)

struct ColliderTest : testing::Test {
    Context context;
    BoxCollider* Box(const char* name, Vector3 at) {
        GameObject* object = GameObject::Create(name);
        object->SetPosition(at);
        return object->Add<BoxCollider>();
    }
};

TEST_F(ColliderTest, TriggersReportEnterStayAndExit) {
    GameObject* elsewhere = Box("elsewhere", {9, 0, 0})->Object();
    BoxCollider* gate = Box("gate", {0, 0, 0});
    Gate* seen = gate->Object()->Add<Gate>();
    BoxCollider* crate = Box("crate", {0.5f, 0, 0});
    Engine::Step(0.02);
    EXPECT_EQ(seen->log, "");  // neither box is a trigger
    gate->SetTrigger(true);    // the crate overlaps it already
    Engine::Step(0.02);
    elsewhere->SetActive(false);
    Engine::Step(0.02);
    crate->Object()->SetPosition({5, 0, 0});
    Engine::Step(0.02);
    EXPECT_EQ(std::exchange(seen->log, ""), "+crate.-crate");
    crate->Object()->SetPosition({0, 0, 0});
    Engine::Step(0.02);
    crate->SetEnabled(false);
    Engine::Step(0.02);
    EXPECT_EQ(seen->log, "+crate-crate");
}

TEST_F(ColliderTest, RaysHitTheNearestBoxOfTheirLayers) {
    BoxCollider* far = Box("far", {0, 0, 6});
    BoxCollider* near = Box("near", {0, 0, 3});
    near->Object()->SetLayer("machine");
    near->Object()->SetAngles({0, 45, 0});
    Ray ray{{0, 0, 0}, {0, 0, 1}};
    Physics::Hit hit = Physics::RayCast(ray, 100);
    EXPECT_EQ(hit.collider, near);
    EXPECT_NEAR(hit.distance, 3 - std::sqrt(0.5f), 1e-4f);
    EXPECT_EQ(Physics::RayCast(ray, 100, ~Layers::Mask("machine")).collider, far);
    EXPECT_FALSE(Physics::RayCast(ray, 2));
    Ray beside{{1.2f, 0, 0}, {0, 0, 1}};
    EXPECT_FALSE(Physics::RayCast(beside, 100));
    EXPECT_EQ(Physics::SphereCast(beside, 0.8f, 100).collider, near);
    EXPECT_EQ(Physics::VerticalLine(0, 6).size(), 1u);
    near->Object()->Destroy();  // takes effect immediately
    EXPECT_EQ(Physics::RayCastAll(ray, 100).size(), 1u);
    EXPECT_TRUE(Physics::OverlapSphere({0, 0, 3}, 0.5f).empty());
}

// Each box is notified once of each box that it touches, if one of the two is a trigger.
TEST_F(ColliderTest, TriggersReportEachTouchingBoxOnce) {
    Random chance(5);
    std::vector<BoxCollider*> boxes;
    for (int i = 0; i < 40; ++i) {
        auto at = [&chance] { return chance.Range(-8.0f, 8.0f); };
        boxes.push_back(Box("b", {at(), at() / 8, at()}));
        boxes.back()->SetSize({i % 7 ? 1.0f : 12.0f, 1, i % 5 ? 1.0f : 6.0f});
        boxes.back()->Object()->SetAngles({0, at() * 20, 0});
        boxes.back()->SetTrigger(i % 3 == 0);
        boxes.back()->Object()->Add<Gate>();
    }
    Engine::Step(0.02);
    for (BoxCollider* a : boxes) {
        size_t touched = 0;
        for (BoxCollider* b : boxes) touched += a != b && (a->IsTrigger() || b->IsTrigger()) && Physics::Overlap(*a, *b);
        EXPECT_EQ(a->Object()->Get<Gate>()->log.size(), 2 * touched);  // "+b" for each touched box
    }
}

TEST_F(ColliderTest, TapsReachOnlyTheFirstBoxOfTheirLayer) {
    GameObject::Create("camera")->Add<WorldCamera>();
    GameObject *cloud = Box("cloud", {0, 0, 1})->Object(), *wall = Box("wall", {0, 0, 3})->Object(), *house = Box("house", {0, 0, 6})->Object();
    Bell *above = cloud->Add<Bell>(), *behind = house->Add<Bell>();
    wall->SetLayer("Event");
    house->SetLayer("Event");
    Vector2 middle = Device::ScreenSize() * 0.5f;
    EXPECT_FALSE(Physics::Tap(middle));  // the wall has no component for taps, but blocks them
    EXPECT_EQ(behind->rings, 0);
    wall->SetActive(false);
    EXPECT_TRUE(Physics::Tap(middle));
    EXPECT_EQ(behind->rings, 1);
    EXPECT_EQ(above->rings, 0);
}
