#include "spare/components/ShadowCom.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"

TEST(ShadowCom, StaysOnTheGroundAndShrinksWithHeight) {
    Context fresh;
    Assets::SetFolders("build/content", "");
    auto square = [](float half, float height) { return Ground{{{-half, 0, -half}, {half, 0, -half}, {half, 0, half}, {-half, 0, half}}, height, {}}; };
    Ground sea;
    sea.Add(square(1, 2));  // the higher area, in the middle of the other one
    sea.Add(square(3, 1));
    GameObject* gull = GameObject::Create("gull");
    GameObject* shadow = ShadowCom::CreateShadow(2, gull, sea);
    ASSERT_TRUE(shadow);
    struct { Vector3 gull; bool isThere; float ground, size; } cases[] = {{{0, 2, 0}, true, 2, 2}, {{0, 5, 0}, true, 2, 0.5f}, {{2, 4, 2}, true, 1, 0.5f},
                                                                          {{9, 1, 0}, true, 0, 1}, {{9, 1, 0}, false, 0, 0}};
    for (const auto& c : cases) {
        gull->SetPosition(c.gull);
        gull->SetActive(c.isThere);
        Engine::Run(0.1);
        EXPECT_NEAR(shadow->Position().x, c.gull.x, 1e-3f);
        EXPECT_NEAR(shadow->Position().y, c.ground, 0.02f) << c.gull.x;
        EXPECT_NEAR(shadow->LocalScale().x, c.size, 0.03f) << c.gull.x;
    }
}
