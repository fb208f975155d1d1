// Positions that the player can reach with the camera.
#include "../../../tools/player/EnterWorld.h"
#include "../../app/GameTest.h"
#include "engine/data/EnumNames.h"
#include "engine/render/WorldCamera.h"
#include "events/town/TownBuildingCom.h"
#include "models/MachineModel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/production/ProcessingMachineCom.h"

// The player can move the camera so that no bar or side button covers a building or manager of the town or the lagoon, even at the nearest
// zoom on a phone.
TEST_F(GameTest, CameraReachesBuildingsAndManagersOfTownAndLagoon) {
    settings.screen = {720, 1280};
    Start();
    for (GameType world : {GameType::Town, GameType::NetFish}) {
        ASSERT_TRUE(EnterWorld(world));
        CameraMovementController& camera = *CameraMovementController::inst();
        camera.Zoom().SetZoomAnimated(0, 0);
        Engine::Run(0.1);
        std::vector<GameObject*> things;
        for (auto* house : Scenes::FindAll<TownBuildingCom>()) things.push_back(house->Object());
        for (auto* manager : Scenes::FindAll<ManagerPeopleCom>()) things.push_back(manager->Object());
        EXPECT_FALSE(things.empty());
        for (GameObject* thing : things) {
            camera.MoveTween(thing->Position(), 0);
            Engine::Run(0.1);
            Vector2 off = glm::abs(WorldCamera::Active()->WorldToScreen(thing->Position()) - settings.screen / 2.0f);
            EXPECT_TRUE(off.x < 240 && off.y < 400) << thing->Name() << ' ' << off.x << ' ' << off.y;
        }
    }
}

// On a phone, the town is wider than the screen, even at the furthest zoom.
TEST_F(GameTest, CameraReachesBothSidesOfTheTownFromFarAway) {
    settings.screen = {720, 1280};
    Start();
    ASSERT_TRUE(EnterWorld(GameType::Town));
    Engine::Run(4);  // the camera zooms when the visit begins
    CameraMovementController::inst()->Zoom().SetZoom(1);
    for (const char* tunnel : {"FishTunnel1", "FishTunnelSea1"}) {
        const Vector3 place = Scenes::Find(tunnel, true)->Position();
        CameraMovementController::inst()->MoveTween(place, 0);
        Engine::Run(0.1);
        const float x = WorldCamera::Active()->WorldToScreen(place).x;
        EXPECT_TRUE(x > 0 && x < settings.screen.x) << tunnel << ' ' << x;
    }
}

// If the first view were outside the camera's bounds, it would jump at the first touch, and the player couldn't return to it.
TEST_F(GameTest, FirstViewIsWithinTheCamerasBounds) {
    settings.screen = {720, 1280};
    Start();
    for (GameType world : {GameType::Aquarium, GameType::Christmas, GameType::LegoLand, GameType::NetFish, GameType::Town}) {
        ASSERT_TRUE(EnterWorld(world));
        CameraMovementController& camera = *CameraMovementController::inst();
        EXPECT_LE(camera.Zoom().Size(), camera.Zoom().MaxZoom()) << EnumName(world);
        Vector3 first = camera.Ground();
        camera.RepositionCamera();
        EXPECT_LT(glm::distance(first, camera.Ground()), 0.1f) << EnumName(world);
    }
}

TEST_F(GameTest, CameraCentresAMachineForSale) {
    settings.screen = {720, 1280};
    Start();
    RunUntil(InHarbour, 10);
    CameraMovementController& camera = *CameraMovementController::inst();
    auto* machine = Scenes::FindFirst<ProcessingMachineCom>();
    machine->machineModel()->SetUnlocked(false);
    camera.Zoom().SetZoomAnimated(0.3f, 0);
    camera.MoveTween(machine->Object()->Position() + Vector3(3, 0, -3), 0);
    Engine::Run(0.1);
    auto aside = [&] { return std::abs(WorldCamera::Active()->WorldToScreen(machine->Object()->Position()).x - settings.screen.x / 2); };
    ASSERT_GT(aside(), 100);
    machine->OnClick();
    Engine::Run(0.5);
    EXPECT_TRUE(IsOpen("MachineBuildPanel"));
    EXPECT_LT(aside(), 10);
}
