#include "engine/audio/Audio.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/render/WorldCamera.h"

TEST(ListenerTest, IsWhereTheCameraLooks) {
    Context context;
    GameObject* camera = GameObject::Create("camera");
    camera->Add<WorldCamera>();
    camera->SetPosition({0, 30, 0});
    camera->SetAngles({45, 90, 0});
    Audio::Get();
    Engine::Step(1.0 / 60);
    EXPECT_LT(glm::distance(Audio::Get().Listener(), {30, 0, 0}), 1e-3f);
}
