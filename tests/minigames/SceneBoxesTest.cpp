// Jewel boxes that float in the sea of each chapter.
#include "minigames/mergegems/SceneBoxes.h"

#include "../../tools/player/EnterWorld.h"
#include "../app/GameTest.h"
#include "engine/data/JsonFields.h"
#include "engine/nav/Spline.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/render/WorldCamera.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/production/WharfCom.h"

namespace {
constexpr float BoxHalf = 1;

Vector2 FromAbove(Vector3 place) { return {place.x, place.z}; }

// Changes fields of a component and makes eight copies of its object, so that the test needs less time.
template <class T>
std::vector<GameObject*> Copies(const char* changes) {
    std::vector<GameObject*> copies;
    std::string error;
    auto* first = Scenes::FindFirst<T>();
    EXPECT_TRUE(JsonFields::Read(*first->Type().fields, first, changes, error)) << error;
    for (int i = 0; i < 8; ++i) copies.push_back(first->Object()->Clone(first->Object()->Parent()));
    return copies;
}

// Path of the first model of the landscape that covers a box, and the box's position; empty if there is none.
std::string WhatCovers(const std::vector<Vector2>& boxes) {
    constexpr float High = 3;  // metres; ignore what is higher, such as flying gulls
    Vector2 least(1e9f), most(-1e9f);
    for (Vector2 box : boxes) {
        least = glm::min(least, box - BoxHalf);
        most = glm::max(most, box + BoxHalf);
    }
    for (const Model* model : Model::Shown()) {
        const std::string path = model->Object()->Path();
        if (!model->File() || !(path.starts_with("Land/") || path.starts_with("Place/") || path.starts_with("Production/South/Bridge"))) continue;
        const ModelFile& file = *model->File();
        for (const ModelMesh& mesh : file.meshes) {
            if (mesh.material != ModelMaterial::Paint) continue;
            const Matrix4 place = model->Object()->WorldMatrix() * file.rest[size_t(mesh.part)];
            for (uint32_t i = mesh.firstIndex; i < mesh.firstIndex + mesh.indexCount; i += 3) {
                Vector3 c[3];
                for (uint32_t k = 0; k < 3; ++k) c[k] = place * Vector4(file.vertices[mesh.firstVertex + file.indices[i + k]].position, 1);
                const Vector3 low = glm::min(glm::min(c[0], c[1]), c[2]), high = glm::max(glm::max(c[0], c[1]), c[2]);
                if (low.y > High || high.y < 0.1f || low.x > most.x || high.x < least.x || low.z > most.y || high.z < least.y) continue;
                auto isUnder = [&c](Vector2 p) {
                    int left = 0;
                    for (int k = 0; k < 3; ++k) {
                        const Vector2 way = FromAbove(c[(k + 1) % 3] - c[k]), to = p - FromAbove(c[k]);
                        left += way.x * to.y > way.y * to.x;
                    }
                    return left == 0 || left == 3;
                };
                for (Vector2 box : boxes)
                    for (Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, -1), Vector2(1, 1)})
                        if (isUnder(box + corner * BoxHalf)) return fmt::format("{} at {:.1f} {:.1f}", path, box.x, box.y);
            }
        }
    }
    return "";
}

// Path of the first ship route that touches a box, and the box's position; empty if there is none. All ships count as large as the largest
// one, including its fins.
std::string WhatRunsOver(const std::vector<Vector2>& boxes) {
    const Vector2 reach(2.9f + BoxHalf, 5.7f + BoxHalf);  // half width and half length of a ship, plus half a box
    for (auto* wharf : Scenes::FindAll<WharfCom>(true))
        for (const char* part : {"shipSpline", "shipSplineBig", "parkingSpline"}) {
            const auto* way = wharf->Object()->Find(part)->Get<Spline>();
            for (float at = 0; at <= way->Length(); at += 0.5f) {
                const Vector2 place = FromAbove(way->PointAt(at)), ahead = FromAbove(way->DirectionAt(at));
                for (Vector2 box : boxes) {
                    const Vector2 off = box - place;
                    if (glm::length(Vector2(off.x * ahead.y - off.y * ahead.x, glm::dot(off, ahead)) / reach) < 1)
                        return fmt::format("{} at {:.1f} {:.1f}", way->Object()->Path(), box.x, box.y);
                }
            }
        }
    return "";
}

bool CanBeTapped(const GameObject& box) {
    const WorldCamera& eye = *WorldCamera::Active();
    const Vector2 finger = eye.WorldToScreen(box.Position() + Vector3(0, 0.5f, 0));
    const Physics::Hit hit = Physics::RayCast(eye.ScreenToRay(finger), 1e5f, Layers::Mask("Event"));
    // Check only the main screen's buttons, because other panels close again.
    auto stays = [](const GameObject* button) { return button->Path().find("MainPanel") != std::string::npos; };
    return finger.x > 0 && std::ranges::none_of(Pointers::HitsAt(Canvas::PixelsToWorld(finger)), stays) && hit && hit.collider->Object()->Name() == box.Name();
}
}  // namespace

// A box that has come out of the water never touches the drifting ones, and the player can tap it even at the widest zoom.
TEST_F(GameTest, JewelBoxesFloatInOpenWater) {
    settings.screen = {1080, 2400};
    Start();
    ASSERT_TRUE(WaitForWorld());
    for (int harbour = 1; harbour <= 7; ++harbour) {
        SCOPED_TRACE(harbour);
        if (harbour > 1) {
            DataStatic::player()->ChangeChapter();
            Mgr::sceneMgr()->ChangeToScene();
            ASSERT_TRUE(WaitForWorld(GameType::Normal));
        }
        auto rising = Copies<GemBoxControlCom>(R"({"driftTimerSchedule": 0})"), drifting = Copies<DriftBoxCom>(R"({"m_moveSpeed": 4})");
        std::vector<Vector2> places, rest;
        for (int i = 0; i < 160; ++i) {
            Engine::Step(0.25);
            for (GameObject* box : drifting)
                if (box->Child(0)->ActiveSelf()) places.push_back(FromAbove(box->Position()));
        }
        EXPECT_GT(places.size(), 100u);
        CameraMovementController& camera = *CameraMovementController::inst();
        camera.Zoom().SetSize(camera.Zoom().MaxZoom());
        for (GameObject* boxes : rising) {
            GameObject* box = boxes->Children().back();
            rest.push_back(FromAbove(box->Position()));
            camera.MoveTween(box->Position(), 0);
            Engine::Run(0.05);
            EXPECT_TRUE(CanBeTapped(*box)) << rest.back().x << ' ' << rest.back().y;
        }
        for (Vector2 box : rest)
            for (Vector2 other : places) EXPECT_GT(glm::distance(box, other), 2 * BoxHalf);
        places.insert(places.end(), rest.begin(), rest.end());
        EXPECT_EQ(WhatCovers(places), "");
        EXPECT_EQ(WhatRunsOver(places), "");
    }
}

// Two taps on a box bring a single box for the board.
TEST_F(HarbourTest, TappedJewelBoxesAreGoneUntilTheNextOneComes) {
    auto tap = [](auto& box) {
        std::vector<GemType>& slots = DataStatic::player()->GetMergeGemsInfo().gemTypes;
        std::ranges::fill(slots, GemType::None);
        for (int i = 0; i < 2; ++i) box.OnClick();
        EXPECT_EQ(std::ranges::count(slots, GemType::Box), 1) << "each box can be taken once";
    };
    auto resting = [] { return Scenes::FindAll<FixedSceneBoxCom>(); };
    ASSERT_EQ(resting().size(), 3u);
    for (FixedSceneBoxCom* box : resting()) tap(*box);
    EXPECT_EQ(DataStatic::player()->GetCurrentNormalChapter()->GetFixedBoxNum(), 0) << "the day's three boxes don't come back after a restart";
    auto* drifting = Scenes::FindFirst<DriftBoxCom>();
    auto isAfloat = [drifting] { return drifting->Object()->Child(0)->ActiveSelf(); };
    for (int round = 0; round < 2; ++round) {
        SCOPED_TRACE(round);
        RunUntil([&] { return resting().empty(); }, 5);
        RunUntil([&] { return !resting().empty(); }, 310);
        ASSERT_EQ(resting().size(), 1u) << "another box comes out of the water five minutes later";
        tap(*resting()[0]);
        RunUntil(isAfloat, 100);
        ASSERT_TRUE(isAfloat()) << "a box drifts past again";
        tap(*drifting);
        RunUntil([&] { return !isAfloat(); }, 5);
    }
}
