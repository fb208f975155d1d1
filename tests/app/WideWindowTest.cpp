// A wide window shows the whole harbour or town. Neither the menu nor the top bar may cover what players want to tap there.
#include "../../tools/player/EnterWorld.h"
#include "GameTest.h"
#include "engine/nav/Spline.h"
#include "engine/physics/Collider.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "events/park/LegoMachineBaseCom.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownModel.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "world/logistics/ShipCom.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/presentation/SpeechBubbles.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

struct WideWindowTest : GameTest {
    void SetUp() override {
        GameTest::SetUp();
        settings.screen = {1627, 915};
        Start();
        RunUntil(InHarbour, 30);
        Engine::Run(1);
    }
    // Checks the middle of each side of the box that reacts to taps.
    static void ExpectUncovered(GameObject& thing) {
        const auto& box = *Need<BoxCollider>(&thing);
        for (Vector3 side : {Vector3(1, 0, 0), Vector3(0, 1, 0), Vector3(0, 0, 1)})
            for (float half : {-0.5f, 0.5f}) {
                const Vector2 pixels = WorldCamera::Active()->WorldToScreen(thing.ToWorld(box.Center() + box.Size() * side * half));
                const auto hits = Pointers::HitsAt(Canvas::PixelsToWorld(pixels));
                EXPECT_TRUE(pixels.y >= 0 && pixels.y < Device::ScreenSize().y) << thing.Path() << " is outside the window";
                EXPECT_TRUE(hits.empty()) << thing.Path() << " is covered by " << hits.front()->Path();
            }
    }
};

TEST_F(WideWindowTest, ShipsInTheFirstHarbourAreUncovered) {
    // In other windows, the camera moves to a machine when a returning player has closed the first panel.
    DataStatic::player()->GetMachineById(1)->SetUnlocked(true);
    game->Quit();
    Start();
    RunUntil([] { return IsOpen("GetNewGemPanel"); }, 30);
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(4);
    const auto& wharves = SplineInitCom::inst()->GetRoomComs()[0]->wharf();
    ASSERT_EQ(wharves.size(), 2u);
    for (WharfCom* wharf : wharves) {
        const auto& route = *Need<Spline>(wharf->Object(), "parkingSpline");
        GameObject& ship = *wharf->GetShip()->Object();
        ship.SetPosition(route.PointAt(route.Length()));
        ship.LookAt(ship.Position() + route.DirectionAt(route.Length()));
        ExpectUncovered(ship);
    }
}

// A returning player enlarges a narrow window while the first panel is open.
TEST_F(WideWindowTest, LateWideningStillShowsTheBestMachine) {
    DataStatic::player()->GetMachineById(1)->SetUnlocked(true);
    game->Quit();
    settings.screen = {540, 960};
    Start();
    RunUntil([] { return IsOpen("GetNewGemPanel"); }, 30);
    const float before = WorldCamera::Active()->Size();
    Device::SetScreenSize({1920, 1080});
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(4);
    EXPECT_LT(WorldCamera::Active()->Size(), before / 2) << "the camera comes closer";
}

TEST_F(WideWindowTest, HousesInTheTownAreUncovered) {
    DataStatic::player()->ChangeChapter(GameType::Town, 1);
    RunUntil([] { return IsOpen("TownMainPanel") && !IsOpen("SceneQuickChangePanel"); }, 30);
    Engine::Run(1);
    const auto houses = Scenes::FindAll<TownBuildingCom>();
    ASSERT_EQ(houses.size(), 8u);
    for (TownBuildingCom* house : houses) ExpectUncovered(*house->Object());

    for (const auto& house : TownModel::Current().GetAllBuildingModels()) {
        house->SetLevel(1);
        house->StepTimer(house->Duration());
    }
    Engine::Run(2);
    const auto bubbles = Scenes::FindAll<TownCoinBubble>();
    ASSERT_EQ(bubbles.size(), 8u);
    constexpr float Hop = 1, Step = 0.1f;  // seconds
    for (float time = 0; time < Hop; time += Step, Engine::Run(Step))
        for (TownCoinBubble* bubble : bubbles) {
            const auto corners = Need<Image>(bubble->Object(), "Root")->Object()->Rect()->WorldCorners();
            const Vector3 top = (corners[1] + corners[2]) / 2.0f, middle = (corners[0] + corners[2]) / 2.0f;
            const auto hits = Pointers::HitsAt(glm::mix(top, middle, 0.1f));
            ASSERT_FALSE(hits.empty());
            EXPECT_TRUE(hits.front()->IsChildOf(bubble->Object())) << "the coins are covered by " << hits.front()->Path();
        }
}

// The missions hide a fifth of the park's screen, so players must be able to move every ride out from behind them.
TEST_F(WideWindowTest, RidesCanBeMovedBelowTheMissions) {
    EnterWorld(GameType::LegoLand);
    Engine::Run(2);  // the camera zooms when the visit begins
    CameraMovementController& camera = *CameraMovementController::inst();
    camera.Zoom().SetZoom(1);
    const auto rides = Scenes::FindAll<LegoMachineBaseCom>();
    ASSERT_EQ(rides.size(), 8u);
    for (LegoMachineBaseCom* ride : rides) {
        camera.MoveTween(ride->Object()->Position(), 0.1f);
        Engine::Run(0.2);
        ExpectUncovered(*ride->Object());
    }
}
