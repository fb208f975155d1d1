/*
 * Tests the state machine and the two kinds of pools, for game objects and for plain elements.
 * States and components here record what is done to them, in a log string or in counters, and the
 * tests compare that record with the expected order. The pool tests follow objects through
 * spawning, returning and spawning again, and check what happens to surplus, destroyed or renamed
 * ones. PoolManager is reached through a shared instance, so these tests open a Context before
 * they use it.
 */
#include <gtest/gtest.h>

#include "core/DebugMode.h"
#include "core/FSM.h"
#include "core/SupportBehavior.h"
#include "core/components/AutoDestroyCom.h"
#include "core/pools/GameObjectPool.h"
#include "core/pools/ObjectPool.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"

namespace {
// Writes +, the bare mark or - for entering, executing and leaving, so that the log reads as a
// history of the machine.
struct Phase : BaseState {
    std::string& log;
    char mark;
    std::function<void()> onEnter;
    Phase(std::string& l, char m) : log(l), mark(m) {}
    void Enter() override {
        log += fmt::format("+{}", mark);
        // Runs after the mark is written, so a change of state made in here appears behind this
        // state's own entry.
        if (onEnter) onEnter();
    }
    void Execute() override { log += mark; }
    void Exit() override { log += fmt::format("-{}", mark); }
};
}  // namespace

TEST(FSMTest, ChangesStatesByPriority) {
    Context context;
    std::string log;
    FSM fsm;
    auto a = std::make_shared<Phase>(log, 'a'), b = std::make_shared<Phase>(log, 'b'), d = std::make_shared<Phase>(log, 'd');
    // Without a state or a default, stopping and updating have to do nothing.
    fsm.StopCurrentState();
    fsm.Update();
    EXPECT_EQ(log, "");
    fsm.SetDefaultState(d);
    // One of the two updates is spent on entering d, so the log shows a single execution.
    fsm.Update();
    fsm.Update();
    EXPECT_EQ(std::exchange(log, ""), "+dd");
    // -1 means that no time is recorded, although d has been entered by now.
    EXPECT_EQ(fsm.GetLastStateEnterTime(*d), -1);
    // Priority 0 is too low to replace d, so nothing is left or entered.
    fsm.ChangeState(a, 0);
    EXPECT_EQ(log, "");
    // The next state waits until the current one stops. It then runs with priority 5, which is why
    // the change to b without a number is refused and the one with an equal 5 succeeds.
    fsm.SetNextState(a, 5);
    fsm.StopCurrentState();
    fsm.ChangeState(b);
    EXPECT_EQ(std::exchange(log, ""), "-d+a");
    fsm.ChangeState(b, 5);
    fsm.ChangeState(b, 5);  // changing to the current state leaves it and enters it again
    EXPECT_EQ(std::exchange(log, ""), "-a+b-b+b");
    // With no next state waiting, the machine falls back to its default.
    fsm.StopCurrentState();
    EXPECT_EQ(std::exchange(log, ""), "-b+d");
    EXPECT_EQ(fsm.GetLastStateEnterTime(*a), 0);  // entered at 0 s, because no frame has advanced the clock
    // Changing state while a state is being entered must work at once: a is entered, left again,
    // and b is current when the outer call returns.
    a->onEnter = [&] { fsm.ChangeState(b); };
    fsm.ChangeState(a);
    EXPECT_EQ(std::exchange(log, ""), "-d+a-a+b");
    EXPECT_EQ(fsm.GetCurrentState(), b.get());

    // An exception in one callback must keep neither the change nor the later callbacks from
    // happening. The callbacks run after the state's own Enter, so '!' follows "+d".
    fsm.stateEnters = {{NoOwner, [](BaseState*) { throw std::runtime_error("no light"); }}, {NoOwner, [&](BaseState*) { log += '!'; }}};
    Log::SetQuiet(true);
    fsm.ChangeState(d);
    Log::SetQuiet(false);
    EXPECT_EQ(log, "-b+d!");
}

namespace {
class Blinker : public Component {
    REFLECTED
public:
    int on = 0, off = 0;
    void OnEnable() override { ++on; }
    void OnDisable() override { ++off; }
};
}  // namespace
FIELDS_OF(Blinker, Component)

TEST(PoolTest, CreatesMoreObjectsWhenFullAndDestroysTheSurplus) {
    Context context;
    Log::SetQuiet(true);
    GameObject* original = GameObject::Create("crate");
    original->Add<Blinker>();
    original->SetActive(false);
    auto& pools = CFramework::PoolManager::inst();
    pools.AddPool("crates", original, 2);
    // These two use up the pool's size of 2, so the next spawn has to make an extra object instead
    // of taking one that is in use.
    GameObject *first = pools.Spawn("crates"), *second = pools.Spawn("crates");
    Blinker* blinker = first->Get<Blinker>();
    GameObject* surplus = pools.Spawn("crates");
    EXPECT_NE(surplus, first);
    EXPECT_NE(surplus, second);
    EXPECT_EQ(blinker->off, 0);
    pools.Despawn(surplus);
    EXPECT_TRUE(surplus->IsGone());
    pools.Despawn(second);
    // Returning an object twice must not store it twice, or two later spawns could share it.
    pools.Despawn(second);
    EXPECT_FALSE(second->ActiveSelf());
    second->Destroy();  // destroyed by other code: the pool skips it
    Engine::Step(0.02);
    GameObject* third = pools.Spawn("crates");
    EXPECT_NE(third, first);
    // Objects are matched to their pool by name. Once renamed, this one is destroyed on return
    // instead of being kept.
    third->SetName("lost");
    pools.Despawn(third);
    EXPECT_TRUE(third->IsGone());
    pools.Dispose();
    EXPECT_EQ(pools.Spawn("crates"), nullptr);
    Log::SetQuiet(false);
}

// Whatever was started on an object or its children has to end when the object is returned.
// Otherwise it would move the object, or return it again, after someone else has spawned it.
TEST(PoolTest, EndsTweensAndCallbacksOfReturnedObjects) {
    Context context;
    GameObject* original = GameObject::Create("crate");
    GameObject::Create("lid", original)->Add<Blinker>();
    auto& pools = CFramework::PoolManager::inst();
    pools.AddPool("crates", original);
    GameObject* crate = pools.Spawn("crates");
    GameObject* lid = crate->Find("lid");
    Blinker* owner = lid->Get<Blinker>();
    Callback<void()> back(owner, [&] { pools.Despawn(crate); });
    // The callback has no owner, so it is silenced only if the tween of the crate itself is ended.
    Tweens::LocalMove(crate, {5, 0, 0}, 1).OnComplete({NoOwner, [&] { pools.Despawn(crate); }});
    Tweens::LocalMove(lid, {5, 0, 0}, 1);
    Tweens::Number(0, 1, 1, {owner, [&](float x) { lid->SetLocalPosition({0, x, 0}); }});
    Sequence().Append(Tweens::Scale(lid, 2, 1)).AppendCallback(back);
    // This sequence holds no tween of the crate or lid. Its one link to them is the owner of the
    // callback.
    Sequence().AppendPause(1).AppendCallback(back);
    SupportBehavior::AddCallbackAfter(1, back, false);
    AutoDestroyCom::AutoDestroy(crate, 1);
    // Stops after 0.1 s of 1 s, while everything is still under way.
    Engine::Run(0.1);
    pools.Despawn(crate);
    // The checks below mean something only for the same object, hence the assertion.
    ASSERT_EQ(pools.Spawn("crates"), crate);
    // The tweens have already moved both objects a little. From here on, a difference can come
    // only from something that kept running.
    for (GameObject* o : {crate, lid}) o->SetLocalPosition({0, 0, 0}), o->SetLocalScale({1, 1, 1});
    Engine::Run(2);
    EXPECT_TRUE(crate->ActiveSelf());
    for (GameObject* o : {crate, lid}) {
        EXPECT_EQ(o->LocalPosition(), Vector3(0, 0, 0)) << o->Name();
        EXPECT_EQ(o->LocalScale(), Vector3(1, 1, 1)) << o->Name();
    }
}

TEST(PoolTest, DestroysAllObjectsOfOneTemplate) {
    Context context;
    Log::SetQuiet(true);
    auto& pools = CFramework::PoolManager::inst();
    CFramework::GamePool bubbles("Prefab", "bubble");
    pools.AddPool("bubble", GameObject::Create("original"));
    GameObject* parent = GameObject::Create("parent");
    parent->SetPosition({5, 0, 0});
    GameObject* reset = nullptr;
    // The place is relative to the parent: 5 + 1 gives 6 in the world.
    GameObject* first = bubbles.Get(parent, {1, 0, 0}, [&](GameObject* object) { reset = object; });
    EXPECT_EQ(reset, first);
    EXPECT_EQ(first->Position(), Vector3(6, 0, 0));
    CFramework::GamePool::Unspawn(first, "bubble");
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_EQ(bubbles.Get(parent, {2, 0, 0}), first);
    GameObject* second = bubbles.Get(parent, {2, 0, 0});
    DataStatic::isSceneChange() = true;  // a change of scene empties the pools anyway, so nothing is returned to them
    CFramework::GamePool::Unspawn(second, "bubble");
    EXPECT_TRUE(second->ActiveSelf());
    DataStatic::isSceneChange() = false;
    // Destroys the returned object as well as the one in use, and the pool can still spawn
    // afterwards.
    bubbles.Dispose(false);
    EXPECT_TRUE(first->IsGone());
    EXPECT_TRUE(second->IsGone());
    GameObject* third = pools.Spawn("bubble");
    bubbles.Dispose(true);
    EXPECT_TRUE(third->IsGone());
    EXPECT_TRUE(pools.HasPool("bubble"));
    Log::SetQuiet(false);
}

TEST(PoolTest, KeepsAtMostItsMaximumOfPlainElements) {
    int made = 0, gone = 0;
    // Keeps at most 2 returned elements. The elements are 1, 2 and 3 in the order they are made.
    ObjectPool<int> pool([&] { return ++made; }, nullptr, nullptr, [&](int&) { ++gone; }, true, 4, 2);
    int a = pool.Get(), b = pool.Get(), c = pool.Get();
    pool.Release(a);
    EXPECT_THROW(pool.Release(a), std::invalid_argument);
    pool.Release(b);
    pool.Release(c);  // one more than the pool keeps
    EXPECT_EQ(gone, 1);
    // Active elements are those made minus those kept, 3 - 2, so the destroyed c still counts.
    EXPECT_EQ(pool.CountActive(), 1);
    // The element returned last is handed out first.
    EXPECT_EQ(pool.Get(), b);
    EXPECT_THROW(ObjectPool<int>(nullptr), std::invalid_argument);
}
