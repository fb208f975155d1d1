/*
 * Tests components placed on game objects: heaps on a grid, rocking boats, typed text, timed
 * removal, buffs, contact callbacks, vibration and grey images. Objects are built from short XML
 * texts or created in code, then Engine::Step or Engine::Run lets time pass before the result is
 * checked. The fixture provides a Context and an emptied, quiet log. Several tests depend on the
 * exact order of steps, because a component reacts in a frame after the call and not during it.
 */
#include <gtest/gtest.h>

#include "core/TimeScaleStatic.h"
#include "core/components/AutoDestroyCom.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "core/components/UIShader.h"
#include "core/components/VibationUtils.h"
#include "core/pools/GameObjectPool.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Widget.h"
#include "spare/components/BuffMgr.h"
#include "spare/components/Collider2DTriggerCom.h"
#include "spare/components/OutPutText.h"
#include "spare/components/VibrationTest.h"

namespace {
struct CoreComponentsTest : testing::Test {
    Context fresh;
    void SetUp() override { Log::SetQuiet(true), Log::Clear(); }
    void TearDown() override { Log::SetQuiet(false); }

    // The file name is made up, as the text comes from the test itself.
    GameObject* Build(const char* text) {
        built.push_back(Templates::Parse(text, "Test.xml"));
        return built.back()->Build();
    }
    // Keeps the templates for the whole test. It's declared after the Context and therefore
    // destroyed before it.
    std::vector<std::unique_ptr<Template>> built;
};
}  // namespace

TEST_F(CoreComponentsTest, CountsSlotsAlongRowsThenLayers) {
    auto* grid = Build("<Object><component is='GridLayoutGroup3DCom' size='3 2 2' gap='1 1 1'/></Object>")->Get<GridLayoutGroup3DCom>();
    // Slots count from 1 and fill x first, then z, then y. Slot 12 has index 11: 11 % 3 = 2 along
    // the row, row 1 of 2, and layer 11 / 6 = 1.
    struct { int slot; Vector3 place; } cases[] = {{1, {0, 0, 0}}, {3, {2, 0, 0}}, {4, {0, 0, 1}}, {6, {2, 0, 1}}, {7, {0, 1, 0}}, {12, {2, 1, 1}}};
    Vector3 place;
    for (const auto& c : cases) {
        EXPECT_TRUE(grid->TryGetPosition(c.slot, place));
        EXPECT_EQ(place, c.place) << c.slot;
    }
    EXPECT_FALSE(grid->TryGetPosition(0, place));
    EXPECT_FALSE(grid->TryGetPosition(13, place));
    EXPECT_TRUE(Log::Find("").empty()) << "a full heap isn't logged";
    auto* plain = GameObject::Create("Plain")->Add<GridLayoutGroup3D>();
    EXPECT_FALSE(plain->TryGetPosition(2, place));
    // Unlike the heap above, the plain grid does log a slot that is out of range.
    EXPECT_EQ(Log::Find("out of range.Max:1,Index:2.").size(), 1u);

    grid->IsWorldSpace = false;
    // Slot 13 is the first of a third layer, since a layer holds 6, so y is 2. The x of 10 comes
    // from the object's own position.
    grid->Infinite = true;
    grid->Object()->SetPosition({10, 0, 0});
    EXPECT_TRUE(grid->TryGetPosition(13, place));
    EXPECT_EQ(place, Vector3(10, 2, 0));
    grid->SetSize({2, 2, 2});
    // A clone has to take over the size set at run time: 2 * 2 * 2 = 8.
    EXPECT_EQ(grid->Object()->Clone()->Get<GridLayoutGroup3DCom>()->MaxCount(), 8);
    // A side of length 0 leaves no slots, even though the grid is still infinite.
    grid->SetSize({0, 2, 2});
    EXPECT_FALSE(grid->TryGetPosition(1, place));
}

TEST_F(CoreComponentsTest, ClosesGapsInAHeap) {
    auto* heap = Build("<Object><component is='GridLayoutGroup3DCom' size='3 1 1' gap='2 0 0' NeedRotate='true' Rotation='0 90 0'/></Object>")
                     ->Get<GridLayoutGroup3DCom>();
    std::vector<GameObject*> crates;
    for (int i = 0; i < 4; ++i) {
        crates.push_back(GameObject::Create("Crate"));
        crates[size_t(i)]->SetPosition({0, 0, 50});
        // The slots lie at x = 0, 2 and 4. The fourth crate is refused and must stay where it was.
        EXPECT_EQ(heap->AddChild(crates[size_t(i)]), i < 3);
    }
    EXPECT_EQ(crates[3]->Position(), Vector3(0, 0, 50));
    EXPECT_EQ(crates[2]->Position(), Vector3(4, 0, 0));
    EXPECT_NEAR(crates[2]->Angles().y, 90, 1e-3f);
    // Switching a crate off doesn't make room by itself, so the heap still counts as full.
    crates[1]->SetActive(false);
    EXPECT_TRUE(heap->IsFull());
    heap->RemoveChild(crates[0], true);
    EXPECT_TRUE(crates[0]->IsGone());
    EXPECT_EQ(crates[2]->Position(), Vector3(4, 0, 0)) << "the crate is still moving to its new slot";
    Engine::Step(0.1);
    auto* late = GameObject::Create("Crate");
    heap->AddChild(late);
    // crates[2] is heading for the first slot and the inactive crate takes none, so the new crate
    // gets the second slot at x = 2.
    EXPECT_EQ(late->Position(), Vector3(2, 0, 0));
    for (int i = 0; i < 3; ++i) Engine::Step(0.1);
    EXPECT_EQ(crates[2]->Position(), Vector3(0, 0, 0)) << "inactive crates take no slot";
    // This crate was refused earlier. Removing it must not destroy it, even when destruction is
    // asked for.
    heap->RemoveChild(crates[3], true);
    EXPECT_FALSE(crates[3]->IsGone()) << "only crates of the heap are removed";
}

// The tested points are on the foam around boats, 2 to 3 cm above the origin of the boats' models.
TEST_F(CoreComponentsTest, KeepsTheFoamOfRockingBoatsAboveTheWater) {
    GameObject* boat = Build("<Object has='BobCom'/>");
    float lowest = 1;
    // 2000 steps of 0.1 s cover 200 s of rocking, to meet many combinations of tilt and height.
    // The points lie towards the sides and ends of the boat, where tilting moves them most.
    for (int i = 0; i < 2000; ++i) {
        Engine::Step(0.1);
        for (Vector3 foam : {Vector3(0.75f, 0.02f, 0), {-0.75f, 0.02f, 0}, {0, 0.02f, 1.46f}, {1.33f, 0.03f, 3.55f}, {-1.1f, 0.03f, -4.26f}}) lowest = std::min(lowest, boat->ToWorld(foam).y);
    }
    EXPECT_GT(lowest, 0);
    EXPECT_LT(lowest, 0.05f) << "the foam stays near the water";
}

TEST_F(CoreComponentsTest, TypesTextsWithoutCuttingTags) {
    // A tagged part appears whole, together with the letter in front of it, because half a tag
    // would be shown as plain text. "é" takes two bytes in UTF-8 and must not be split either. In
    // the last case, two tagged parts in a row come in one step.
    struct { const char* text; std::vector<std::string> steps; } cases[] = {
        {"ab<b>cd</b>e", {"", "a", "ab<b>cd</b>", "ab<b>cd</b>e"}},
        {"é<b>x</b>ü", {"", "é<b>x</b>", "é<b>x</b>ü"}},
        {"<color=#FF0000>x</color><i>y</i>!", {"<color=#FF0000>x</color><i>y</i>", "<color=#FF0000>x</color><i>y</i>!"}}};
    for (const auto& c : cases) {
        auto* typed = GameObject::Create("Speech")->Add<OutPutText>();
        typed->SetText(c.text);
        std::vector<std::string> steps;
        // 60 steps limit the wait to 1.2 s in case the typing never ends.
        for (int i = 0; i < 60 && !typed->isFinishTxtAnim; ++i) {
            Engine::Step(0.02);
            if (i < 5 && typed->text().empty()) steps = {""};
            // The text can stay the same for several frames, so a step is recorded only when it
            // changes.
            if (steps.empty() || steps.back() != typed->text()) steps.push_back(typed->text());
        }
        EXPECT_EQ(steps, c.steps);
        EXPECT_TRUE(typed->isFinishTxtAnim);
    }
    auto* hurried = GameObject::Create("Speech")->Add<OutPutText>();
    hurried->SetText("a long story");
    Engine::Step(0.02);
    hurried->FinishTxt();
    EXPECT_EQ(hurried->text(), "a long story");
    // The full text is there at once, but the end of the animation is reported only after more
    // time has passed.
    EXPECT_FALSE(hurried->isFinishTxtAnim);
    Engine::Run(0.1);
    EXPECT_TRUE(hurried->isFinishTxtAnim);
}

TEST_F(CoreComponentsTest, RemovesObjectsAfterTheirTime) {
    // Moves the clock away from 0, so a countdown that wrongly measured from the start of the game
    // would end too early.
    Engine::Run(5);
    // A Ref turns false when its object is destroyed, so it can be checked afterwards, unlike a
    // plain pointer.
    Ref<GameObject> spark = GameObject::Create("Spark");
    AutoDestroyCom::AutoDestroy(spark.Get(), 0.5f);
    Ref<GameObject> written = Build("<Object><component is='AutoDestroyCom' duration='0.5'/></Object>");
    GameObject* original = GameObject::Create("Coin");
    auto& pools = CFramework::PoolManager::inst();
    pools.AddPool("Coin", original);
    GameObject* coin = pools.Spawn("Coin");
    AutoDestroyCom::AutoDestroy(coin, 0.5f);
    GameObject* stranger = GameObject::Create("Coin");  // has the same name as the pool's objects
    AutoDestroyCom::AutoDestroy(stranger, 0.5f);
    Engine::Run(0.4);
    // Restarts the countdown at 5.4 s, which moves the end from 5.5 to 5.9. The check at 5.6 falls
    // between the two.
    AutoDestroyCom::AutoDestroy(spark.Get(), 0.5f);
    EXPECT_TRUE(written);
    Engine::Run(0.2);
    EXPECT_TRUE(spark) << "its countdown was restarted";
    EXPECT_FALSE(written);
    // Having the name of a pool is enough: the object is switched off like a pooled one, not
    // destroyed.
    EXPECT_FALSE(stranger->ActiveSelf());
    stranger->SetActive(true);
    EXPECT_EQ(pools.Spawn("Coin"), coin);
    // Runs well past the old duration. A countdown left on a returned object would switch it off
    // again while it is in use.
    Engine::Run(1);
    for (GameObject* back : {stranger, coin}) EXPECT_TRUE(back->ActiveSelf()) << "its countdown was removed";
    EXPECT_FALSE(spark);

    GameObject* hint = Build("<Object><component is='AutoUnActiveCom' destroySec='0.5'/></Object>");
    Engine::Run(0.4);
    EXPECT_TRUE(hint->ActiveSelf());
    Engine::Run(0.3);
    EXPECT_FALSE(hint->ActiveSelf());
    // The component removes itself when it is done, so the object can be shown again and stay
    // visible.
    EXPECT_EQ(hint->Get<AutoUnActiveCom>(), nullptr);
}

namespace {
// Writes +, . and - for start, update and end. Buffs with canOverlying set run beside others of
// their type instead of extending them.
struct Warmth : BaseBuff {
    std::string& log;
    Warmth(std::string& l, float seconds, bool overlying = false) : log(l) {
        duration = seconds;
        canOverlying = overlying;
    }
    void Start() override { log += '+'; }
    void Update() override { log += '.'; }
    void End() override { log += '-'; }
};
}  // namespace

TEST_F(CoreComponentsTest, ExtendsABuffByASecondOne) {
    std::string log;
    BuffMgr buffs;
    TimeScaleStatic::inst();
    // Lets the time pass first and then updates the buffs once, so one call adds one dot for each
    // running buff.
    auto run = [&](double seconds) {
        Engine::Run(seconds);
        buffs.Update();
    };
    buffs.AddBuff(std::make_shared<Warmth>(log, 1.0f));
    // The second buff starts nothing but adds its second to the first. The buff still runs at 1.5
    // s and ends in the update at 2.5 s.
    buffs.AddBuff(std::make_shared<Warmth>(log, 1.0f));
    EXPECT_EQ(log, "+");
    run(1.5);
    EXPECT_TRUE(buffs.HasBuff<Warmth>());
    EXPECT_FALSE(buffs.HasBuff<BaseBuff>()) << "base classes don't count";
    run(1);
    EXPECT_EQ(std::exchange(log, ""), "+..-");

    // A negative duration never runs out, and the buff added next is absorbed by it. The third may
    // overlie, so it starts on its own and is the one that ends during the 9 s.
    buffs.AddBuff(std::make_shared<Warmth>(log, -1.0f));
    buffs.AddBuff(std::make_shared<Warmth>(log, 1.0f));
    buffs.AddBuff(std::make_shared<Warmth>(log, 0.5f, true));
    run(9);
    EXPECT_EQ(log, "++..-");
    // Ends the endless buff too, which adds the last '-'.
    buffs.StopAllBuff();
    EXPECT_EQ(log, "++..--");
}

TEST_F(CoreComponentsTest, ReportsContactsToCallbacks) {
    GameObject* gate = GameObject::Create("Gate");
    auto* box = gate->Add<BoxCollider>();
    box->SetTrigger(true);
    auto* teller = gate->Add<Collider2DTriggerCom>();
    std::string log;
    teller->onTriggerEnter = {NoOwner, [&](Collider& other) { log += "+" + other.Name(); }};
    teller->onTriggerExit = {NoOwner, [&](Collider& other) { log += "-" + other.Name(); }};
    teller->onCollisionEnter = {NoOwner, [&](Collider& other) { log += ">" + other.Name(); }};
    teller->onCollisionStay = {NoOwner, [&](Collider&) { log += "."; }};
    teller->onCollisionExit = {NoOwner, [&](Collider& other) { log += "<" + other.Name(); }};
    GameObject* cart = GameObject::Create("Cart");
    cart->Add<BoxCollider>();
    Engine::Run(0.1);
    cart->SetPosition({9, 0, 0});
    Engine::Run(0.1);
    EXPECT_EQ(std::exchange(log, ""), "+Cart-Cart");

    cart->SetPosition({0, 0, 0});
    Engine::Step(0.02);
    // The change is reported as the end of the trigger contact, then as a new collision. The step
    // after that brings the first stay.
    box->SetTrigger(false);  // the objects still touch, but no longer as a trigger
    Engine::Step(0.02);
    Engine::Step(0.02);
    EXPECT_EQ(std::exchange(log, ""), "+Cart-Cart>Cart.");
    // While switched off, the component reports nothing, not even the end of the contact. Switched
    // on again, it reports the contact as new, so the log holds a second entry and no exit.
    teller->SetEnabled(false);
    Engine::Step(0.02);
    teller->SetEnabled(true);
    Engine::Step(0.02);
    cart->Destroy();
    Engine::Step(0.02);
    EXPECT_EQ(log, ">Cart") << "the exit of a destroyed object isn't reported";
}

// Lives outside the test so that the function given to SetMotor needs no capture.
static int ticks = 0;
TEST_F(CoreComponentsTest, VibratesOnlyWhenThePlayerAllowsIt) {
    // The variable outlives the test, so a repeated run would otherwise start with the old count.
    ticks = 0;
    // Heavy counts 10 and light counts 1, so one sum tells both apart: 11 below is one light tick
    // from the tap and one heavy.
    VibationUtils::SetMotor([](bool heavy) { ticks += heavy ? 10 : 1; });
    GameObject::Create("Test")->Add<VibrationTest>();
    // Nothing may vibrate before Init has allowed it.
    Gestures::OnTap()({5, 5});
    VibationUtils::VibrateHeavy();
    EXPECT_EQ(ticks, 0);
    VibationUtils::Init(true);
    Gestures::OnTap()({5, 5});
    VibationUtils::VibrateHeavy();
    EXPECT_EQ(ticks, 11);
}

TEST_F(CoreComponentsTest, MakesImagesGreyAndNormalAgain) {
    auto* icon = GameObject::Create("Icon")->Add<Image>();
    // A fade of 1 or more gives plain grey, and a smaller one gives the faded kind. The image is
    // still grey from the previous case, so switching between the two is covered as well.
    struct { float fade; Graphic::Effect effect; } cases[] = {{1, Graphic::Effect::Grey}, {1.5f, Graphic::Effect::Grey}, {0.7f, Graphic::Effect::GreyFaded}};
    for (const auto& c : cases) {
        UIShader::SetUIGray(icon, c.fade);
        EXPECT_EQ(icon->GetEffect(), c.effect) << c.fade;
    }
    UIShader::Recovery(icon);
    EXPECT_EQ(icon->GetEffect(), Graphic::Effect::Normal);
}
