#include "../../../tools/player/EnterWorld.h"
#include "../../app/GameTest.h"
#include "engine/nav/Spline.h"
#include "engine/render/Model.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/TruckCom.h"
#include "world/production/WharfCom.h"

namespace {
// A ship seen from above.
struct Hull {
    Vector2 middle, ahead;
    static constexpr float Length = 10.3f, Width = 4.6f, Stern = 0.45f;  // Stern: metres from the ship's position back to the middle of its hull

    Hull(Vector3 place, Vector3 keel) {
        ahead = glm::normalize(Vector2(keel.x, keel.z));
        middle = Vector2(place.x, place.z) - ahead * Stern;
    }
    float Reach(Vector2 axis) const { return (std::abs(glm::dot(ahead, axis)) * Length + std::abs(glm::dot(Vector2(-ahead.y, ahead.x), axis)) * Width) / 2; }
    bool Touches(const Hull& other) const {
        for (Vector2 axis : {ahead, Vector2(-ahead.y, ahead.x), other.ahead, Vector2(-other.ahead.y, other.ahead.x)})
            if (std::abs(glm::dot(middle - other.middle, axis)) > Reach(axis) + other.Reach(axis)) return false;
        return true;
    }
};
}  // namespace

// Compares all positions of two neighbouring ships on their routes. They may touch in fewer than 0.15% of all pairs.
TEST_F(GameTest, ShipRoutesRarelyTouch) {
    constexpr float Seldom = 0.0015f;
    Start();
    RunUntil(InHarbour, 10);
    auto look = [&](const char* where) {
        SCOPED_TRACE(where);
        for (const char* way : {"shipSpline", "shipSplineBig"}) {
            std::vector<std::vector<Hull>> ships;
            for (auto* wharf : Scenes::FindAll<WharfCom>(true)) {
                auto& hulls = ships.emplace_back();
                const auto &out = *wharf->Object()->Find(way)->Get<Spline>(), &parking = *wharf->Object()->Find("parkingSpline")->Get<Spline>();
                for (float at = -out.Length(); at <= parking.Length(); ++at)
                    hulls.emplace_back(at < 0 ? out.PointAt(-at) : parking.PointAt(at), ShipCom::Keel(out, parking, at));
            }
            ASSERT_GT(ships.size(), 1u);
            for (size_t i = 1; i < ships.size(); ++i) {
                int met = 0;
                for (const Hull& one : ships[i - 1])
                    for (const Hull& other : ships[i]) met += one.Touches(other);
                EXPECT_LT(float(met), Seldom * float(ships[i - 1].size() * ships[i].size())) << way << " of wharf " << i;
            }
        }
    };
    look("the starter harbour");
    DataStatic::player()->ChangeChapter();
    Mgr::sceneMgr()->ChangeToScene();
    ASSERT_TRUE(WaitForWorld(GameType::Normal));
    look("a later harbour");
}

TEST_F(HarbourTest, OrderShipPassesMooredBoats) {
    constexpr float HalfWidth = 2.7f, HalfLength = 6, Boat = 1.3f;  // Boat: half the length of a rowing boat
    GameObject* ship = Scenes::FindAll<TruckCom>(true).at(0)->Object();
    std::vector<GameObject*> moored;
    for (Model* model : Model::Shown())
        if (model->ModelName() == "rowboat" || model->ModelName() == "buoy") moored.push_back(model->Object());
    ASSERT_FALSE(moored.empty());
    for (auto [state, seconds] : {std::pair(EOrderState::Delivery, 3), {EOrderState::CD, 7}}) {
        OrderManager::Ins().SetOrderState(state);
        for (int frame = 0; frame < seconds * 60; ++frame) {
            Engine::Step(1.0 / 60);
            for (GameObject* boat : moored) {
                const Vector3 gap = glm::abs(ship->ToLocal(boat->Position()));
                ASSERT_FALSE(gap.x < HalfWidth + Boat && gap.z < HalfLength + Boat) << boat->Name() << " is in the ship's way at x " << ship->Position().x << ", z " << ship->Position().z;
            }
        }
    }
}
