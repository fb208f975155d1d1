#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"

TEST(ParticlesTest, PlayAndStopWithAllBelowThem) {
    Context context;
    GameObject* fire = Templates::Parse("<Particles rate='50' life='0.4' auto='false'><Particles name='Sparks' rate='0' burst='3' life='0.2' auto='false'/></Particles>",
                                        "Fire.xml")->Build();
    auto *flames = fire->Get<Particles>(), *sparks = fire->Find("Sparks")->Get<Particles>();
    Engine::Run(0.1);
    EXPECT_FALSE(flames->IsPlaying());
    flames->Play();
    EXPECT_TRUE(sparks->IsPlaying());
    Engine::Run(1);
    EXPECT_TRUE(flames->IsPlaying());
    EXPECT_FALSE(sparks->IsPlaying());  // one burst
    flames->Stop();
    Engine::Run(0.1);
    EXPECT_TRUE(flames->IsPlaying());  // what is in the air goes on
    Engine::Run(0.5);
    EXPECT_FALSE(flames->IsPlaying());
    flames->Restart();
    EXPECT_TRUE(sparks->IsPlaying());
    flames->StopAndClear();
    EXPECT_FALSE(sparks->IsPlaying());
    Random untouched = Random::Shared();
    flames->Play();
    Engine::Run(1);
    EXPECT_EQ(Random::Shared().Range(0, 1 << 30), untouched.Range(0, 1 << 30));  // the game's chance is not theirs
}

TEST(WorldSpriteTest, FadesWithItsColourKept) {
    Context context;
    auto* gull = GameObject::Create("gull")->Add<WorldSprite>();
    gull->SetColor({1, 0.5f, 0, 1});
    Tweens::Fade(gull, 0, 0.5f).SetEase(Ease::Linear);
    Engine::Run(0.25);
    EXPECT_NEAR(gull->Color().a, 0.5f, 0.01f);
    Engine::Run(0.5);
    EXPECT_EQ(gull->Color(), (Color{1, 0.5f, 0, 0}));
}
