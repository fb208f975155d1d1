// Decorations that move, and their shadows.
#include "../../models/TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "data/records/SaveStatic.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/audio/Audio.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "framework/GameAudioManager.h"
#include "ui/pieces/LoopBackgroundControlCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/AmbientMovers.h"

struct AmbienceTest : PlayerTest {
    AmbienceTest() { Assets::SetFolders("build/content", ""); }
    static GameObject* Make(const std::string& text) { return Templates::Parse(text, "Thing.xml")->Build(); }
};

// The pattern must also fade while a panel has stopped the game's clock.
TEST_F(AmbienceTest, BackgroundPatternFadesWhileTheClockIsPaused) {
    GameObject* pattern = Make("<RawImage size='720 1440' texture='ui/catch' has='LoopBackgroundControlCom'/>");
    auto* picture = pattern->Get<RawImage>();
    auto* loop = pattern->Get<LoopBackgroundControlCom>();
    EXPECT_FLOAT_EQ(picture->UvRect().height, 4) << "the pattern has its size before its first step, because it is already drawn then";
    Clock::SetTimeScale(0);
    Engine::Step(1.0 / 60);
    EXPECT_FLOAT_EQ(picture->Color().a, 0.1f) << "the pattern doesn't flash at the beginning";
    loop->Fade(0, 0.3f);
    Engine::Run(0.15);
    EXPECT_NEAR(picture->Color().a, 0.05f, 0.02f);
    Vector2 at = picture->UvRect().Center();
    Engine::Run(0.3);
    EXPECT_EQ(picture->Color().a, 0);
    EXPECT_GT(picture->UvRect().Center().x, at.x);
    EXPECT_FLOAT_EQ(picture->UvRect().height, 4);  // the pattern isn't stretched, but repeated four times over the height
}

TEST_F(AmbienceTest, GullsAreSilentWhileTheSoundIsOff) {
    Start();
    GameAudioManager sounds(nullptr, nullptr, nullptr);
    Mgr::Managers().audioMgr = &sounds;
    SaveStatic::SaveSettinginfoSound(false);
    Make("<Model model='gull' has='ClipPlayer, SeagullCom' play='fly'/>");
    for (int i = 0; i < 160; ++i) {
        Engine::Run(0.1);
        ASSERT_FALSE(Audio::Get().Find("gull1"));
    }
    SaveStatic::SaveSettinginfoSound(true);
    for (int i = 0; i < 200 && !Audio::Get().Find("gull1"); ++i) Engine::Run(0.1);
    ASSERT_TRUE(Audio::Get().Find("gull1"));
    SaveStatic::SaveSettinginfoSound(false);
    EvtDispatcher::Trigger(Events::Control3DSound);
    EXPECT_FALSE(Audio::Get().Find("gull1"));
    SaveStatic::SaveSettinginfoSound(true);
    for (int i = 0; i < 200 && !Audio::Get().Find("gull1-2"); ++i) Engine::Run(0.1);
    EXPECT_TRUE(Audio::Get().Find("gull1-2")) << "the next cry is another sound";
}

TEST_F(AmbienceTest, FireworksGrowFadeAndRestartElsewhere) {
    GameObject* firework = Make("<Model model='firework_1' at='9 5 0' scale='1.2' has='FireworkCom' every='7' begins='2'/>");
    auto* light = firework->Get<Model>();
    std::vector<float> places;
    float largest = 0, last = 0;
    auto watch = [&](int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            bool wasSeen = light->IsVisible() && i > 0;
            Engine::Run(0.1);
            if (!light->IsVisible()) {
                EXPECT_TRUE(!wasSeen || last < 0.15f) << "the firework fades before it disappears";
                continue;
            }
            if (!wasSeen) {
                places.push_back(firework->Position().x);
                EXPECT_LT(firework->WorldScale().x, 0.6f) << "the firework grows from a small size";
            }
            largest = std::max(largest, firework->WorldScale().x);
            last = light->Tint().a;
        }
    };
    watch(1);
    EXPECT_TRUE(places.empty());
    watch(21);
    ASSERT_EQ(places.size(), 3u);
    EXPECT_FLOAT_EQ(largest, 1.2f);
    EXPECT_GT(std::abs(places[1] - places[0]), 1);
    EXPECT_GT(std::abs(places[2] - places[1]), 1);
    // Wait for a firework, and switch its object off while it is visible.
    while (!light->IsVisible()) Engine::Run(0.1);
    firework->SetActive(false);
    Engine::Run(20);
    firework->SetActive(true);
    Engine::Run(3);
    EXPECT_FALSE(light->IsVisible());
    for (float place : places) EXPECT_NEAR(place, 9, 5);
}

TEST_F(AmbienceTest, WheelsTurnWithTheDistance) {
    Start();
    GameObject* cart = Make("<Model model='cart' turn='0 90 0' has='WheelsCom'/>");
    Engine::Step(0.02);
    const GameObject* wheel = cart->Find("WheelL");
    ASSERT_TRUE(wheel);
    float quarter = wheel->Position().y * Math::Pi / 2;
    cart->SetPosition({quarter, 0, 0});
    Engine::Step(0.02);
    EXPECT_GT(wheel->Up().x, 0.99f);  // the top of a wheel moves forwards
    cart->SetPosition({-quarter, 0, 0});
    Engine::Step(0.02);
    EXPECT_LT(wheel->Up().x, -0.99f);
}

TEST_F(AmbienceTest, CableCarsStartAtEqualIntervals) {
    Start();
    GameObject* line = Make("<Object has='CableCarCom' m_cableCar='Car' m_totalTime='20' m_totalCars='4'><Object name='Car' active='false' has='CableSingleCarCom'>"
                            "<Crew/><Crew/><Crew/><Crew/><Crew/></Object></Object>");
    Engine::Run(12.5);
    ASSERT_EQ(line->ChildCount(), 5);
    int riders = 0;
    for (int i = 1; i < 5; ++i) {
        EXPECT_NEAR(line->Child(i)->LocalPosition().z, std::max(0.0f, 420 * (12.5f - 5 * float(i - 1)) / 20), 2) << i;
        for (auto* rider : line->Child(i)->GetAllInChildren<WorkerBaseCom>()) {
            ++riders;
            EXPECT_TRUE(rider->Object()->Get<Model>()->ModelName().starts_with("guest_"));
        }
    }
    EXPECT_GT(riders, 0);
    EXPECT_LT(riders, 20);
}

// The crown of a tree must be a part of its own, in the near and in the far model.
TEST_F(AmbienceTest, HarbourTreesSway) {
    for (const char* kind : {"palm", "round_tree", "round_tree_autumn", "round_tree_red", "round_tree_city", "fir", "fir_star"}) {
        GameObject* garden = Make(fmt::format("<Object has='TreeControllerCom'><Object name='Trees'><Tree model='{}'/></Object></Object>", kind));
        GameObject* crown = garden->Find("Trees/Tree/leaf");
        Vector3 before = crown->Up();
        Engine::Run(5);
        EXPECT_GT(glm::distance(before, crown->Up()), 0.02f) << kind;
        auto* tree = garden->Find("Trees/Tree")->Get<Model>();
        EXPECT_EQ(tree->File()->parts.size(), tree->FarFile()->parts.size()) << kind;
    }
    EXPECT_TRUE(Log::Find("has no such part").empty());
}

TEST_F(AmbienceTest, ShadowsFollowTheLightsDirection) {
    GameObject* thing = Make("<Object has='ShadowController' m_Light='Lamp' m_ShadowPlane='0 2 0 3'><Object name='Lamp' turn='90 0 0'/><Model name='On' model='barrel'/>"
                             "<Model name='Off' model='barrel' active='false'/></Object>");
    Engine::Step(0.1);
    auto shadow = [thing](const char* name) { return thing->Find(name)->Get<Model>()->Shadow(); };
    ASSERT_TRUE(shadow("On"));
    EXPECT_FALSE(shadow("Off"));
    EXPECT_EQ(shadow("On")->plane, Vector4(0, 1, 0, 1.5f));
    Vector3 below = shadow("On")->Flat() * Vector4(4, 7, 1, 1);
    EXPECT_LT(glm::distance(below, {4, 1.5f, 1}), 1e-4f);
    thing->Find("Lamp")->SetAngles({45, 0, 0});
    Engine::Step(0.1);
    below = shadow("On")->Flat() * Vector4(4, 7, 1, 1);
    EXPECT_LT(glm::distance(below, {4, 1.5f, 6.5f}), 1e-4f);
    thing->Find("Off")->SetActive(true);
    EvtDispatcher::Trigger(Events::OnMeshChange);
    EXPECT_TRUE(shadow("Off"));
}
