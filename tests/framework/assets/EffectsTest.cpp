/*
 * Checks that EffectManager hides an effect after its duration and hands out the same object
 * again.
 */
#include "framework/assets/EffectManager.h"

#include "../ui/PanelFixture.h"
#include "engine/scene/Scene.h"

TEST(EffectsTest, DisappearAfterTheirDurationAndAreReused) {
    Context context;
    TestAssets assets;
    assets.texts["Splash"] = "<Object/>";
    assets.missing = {"Nothing"};
    CFramework::EffectManager effects(&assets);
    GameObject* splash = effects.CreateEffect("Splash", {1, 2, 3}, true, 2);
    ASSERT_TRUE(splash);
    // The template has no name, so the effect takes the name it was requested by.
    EXPECT_EQ(splash->Name(), "Splash");
    EXPECT_EQ(splash->Position(), Vector3(1, 2, 3));
    Engine::Run(1.9);
    EXPECT_TRUE(splash->ActiveInHierarchy());
    Engine::Run(0.2);
    EXPECT_FALSE(splash->ActiveInHierarchy());
    // The same object returns from the pool. Without a time limit it must still be visible 5 s
    // later.
    EXPECT_EQ(effects.CreateEffect("Splash", {0, 0, 0}, false, 0), splash);
    Engine::Run(5);
    EXPECT_TRUE(splash->ActiveInHierarchy());
    effects.DestroyEffect(splash);
    EXPECT_FALSE(splash->ActiveInHierarchy());

    Ref<GameObject> other = GameObject::Create("Other");
    effects.DestroyEffect(other.Get());
    // The Ref turns false if its object is destroyed, so it shows that a foreign object survives.
    EXPECT_TRUE(other) << "an object without a pool isn't removed";
    Log::SetQuiet(true);
    EXPECT_FALSE(effects.CreateEffect("Nothing", {0, 0, 0}, true, 2));
    Log::SetQuiet(false);
}
