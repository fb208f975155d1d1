// Where fingers can bring the view.
#include "../../../tools/player/EnterWorld.h"
#include "../../app/GameTest.h"
#include "engine/render/WorldCamera.h"
#include "events/town/TownBuildingCom.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"

// Zoomed in on an upright phone, each house and each manager can be brought between the bars and the side buttons.
TEST_F(GameTest, AllOfAWorldCanBeReached) {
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
