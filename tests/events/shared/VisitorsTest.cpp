// Visitors of event worlds, on open ground.
#include "../../world/production/FactoryTest.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "events/shared/VisitorCom.h"
#include "events/shared/VisitorManager.h"

namespace {
// A building with one place, where each visitor pays five coins.
struct Stand : Tracked, IVisitorDataProvider, ITownPointProvider {
    Stand() {
        GameObject* root = GameObject::Create("Places");
        GameObject::Create("1", root)->SetPosition({10, 0, 3});
        places.Add(*root, *this, {this, [this] { ++paid; }});
    }
    VisitorData* GetVisitorData() override { return places.Take(); }
    void RecycleVisitorData(VisitorData& data) override { places.GiveBack(data); }
    BigInteger VisitWorth() override { return 5; }
    Vector3 GetEnterPoint() override { return {10, 0, 0}; }
    Vector3 GetExitPoint() override { return {7, 0, 3}; }
    Vector3 GetEndPoint() override { return {40, 0, 0}; }
    VisitPlaces places;
    int paid = 0;
};
}  // namespace

struct VisitorsTest : FactoryTest {
    void SetUp() override {
        FactoryTest::SetUp();
        Start();
    }
    VisitorCom* Guest(Stand& stand) {
        auto* guest = Templates::Build("AquariumVisitor")->Get<VisitorCom>();
        guest->SetVisitorDataProvider(stand);
        guest->Object()->SetActive(false);
        return guest;
    }
};

TEST_F(VisitorsTest, VisitorPaysLooksAroundAndReturns) {
    Stand stand;
    VisitorCom* guest = Guest(stand);
    ASSERT_TRUE(guest->ChangeVisitorState({0, 0, 0}));
    Stand free;
    guest->SetVisitorDataProvider(free);
    EXPECT_FALSE(guest->ChangeVisitorState({0, 0, 0})) << "a visitor can't start a second visit, even if another building has space";
    guest->SetVisitorDataProvider(stand);
    Engine::Run(3.2);  // even at three metres per second, ten metres take longer
    EXPECT_EQ(stand.paid, 0);
    Engine::Run(1.2);
    EXPECT_EQ(stand.paid, 1);
    VisitorCom* other = Guest(stand);
    EXPECT_FALSE(other->ChangeVisitorState({0, 0, 0})) << "a visit needs a free place";
    EXPECT_FALSE(other->Object()->ActiveSelf());
    Engine::Run(2.4);  // the first visitor is inside, looking around
    EXPECT_FALSE(other->ChangeVisitorState({0, 0, 0}));
    Engine::Run(2.6);  // the first visitor is on the way out
    EXPECT_TRUE(guest->Object()->ActiveSelf());
    EXPECT_TRUE(other->ChangeVisitorState({0, 0, 0})) << "the place is free after a visit";
    Engine::Run(7);
    EXPECT_FALSE(guest->Object()->ActiveSelf());
    EXPECT_NEAR(guest->Object()->Position().x, 0, 0.5f);
    Engine::Run(30);
    EXPECT_EQ(stand.paid, 2);
}

TEST_F(VisitorsTest, RideHoldsItsVisitorUntilTheEnd) {
    Stand stand;
    VisitorCom* guest = Guest(stand);
    guest->ChangeVisitorState();
    Engine::Run(4.1);  // the visitor has passed the door
    ASSERT_EQ(stand.paid, 1);
    guest->SetPause(true);
    guest->Object()->SetPosition({12, 5, 12});
    Engine::Run(60);
    EXPECT_EQ(guest->Object()->Position(), Vector3(12, 5, 12));
    guest->SetPause(false);
    guest->SetWalkingState(false);
    guest->Warp({20, 0, 3});
    Engine::Run(2.5);
    EXPECT_NEAR(guest->Object()->Position().x, 20, 0.1f) << "the visitor looks around first";
    Engine::Run(2);
    EXPECT_GT(guest->Object()->Position().x, 20) << "the visitor walks on from outside the building";
    Engine::Run(13);
    EXPECT_NEAR(guest->Object()->Position().x, 40, 0.5f) << "the visit ends at the building's end point";
}

TEST_F(VisitorsTest, GroupsAndTheirVisitorsSetOffAtIntervals) {
    Stand stands[4];
    const char* gate = R"(<Object name="Gate" has="VisitorManager" visitStartPosRoot="Starts"><Object name="Starts"><Object name="1"/></Object></Object>)";
    auto* manager = Templates::Parse(gate, "Gate")->Build()->Get<VisitorManager>();
    std::vector<VisitorCom*> guests;
    for (Stand& stand : stands) guests.push_back(Guest(stand));
    for (int i : {0, 1, 2, 3}) manager->Register(*guests[size_t(i)], i / 2);
    std::string order;
    std::vector<bool> was(4);
    Engine::Run(0.05);
    for (float t = 0; t < 13; t += 0.1f) {
        for (size_t i = 0; i < 4; ++i)
            if (guests[i]->Object()->ActiveSelf() != was[i]) {
                was[i] = !was[i];
                if (was[i]) order += fmt::format("{} at {:.1f}, ", i, t);
            }
        Engine::Run(0.1);
    }
    EXPECT_EQ(order, "1 at 2.0, 0 at 2.5, 3 at 12.0, 2 at 12.5, ");
}
