#include "core/SupportBehavior.h"

#include "core/DebugMode.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/scene/Owners.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"

FIELDS_OF(SupportBehavior, Component)

namespace {
struct State {
    Ref<SupportBehavior> instance;
    bool appDestroyed = false;
};
State& Get() { return Context::Of<State>(); }
}  // namespace

SupportBehavior* SupportBehavior::inst() {
    State& s = Get();
    if (s.appDestroyed) return nullptr;
    if (!s.instance) {
        GameObject* object = GameObject::Create("SupBehavior");
        Scenes::KeepAcrossScenes(*object);
        s.instance = object->Add<SupportBehavior>();
    }
    return s.instance.Get();
}

static void AddOnce(std::vector<SupportBehavior::Action>& list, SupportBehavior::Action cb) {
    if (std::find(list.begin(), list.end(), cb) == list.end()) list.push_back(std::move(cb));
}

void SupportBehavior::AddUpdateAction(Action cb) {
    if (auto* s = inst()) AddOnce(s->m_onUpdate, std::move(cb));
}
void SupportBehavior::AddFixedUpdateAction(Action cb) {
    if (auto* s = inst()) AddOnce(s->m_onFixedUpdate, std::move(cb));
}
void SupportBehavior::AddLateUpdateAction(Action cb) {
    if (auto* s = inst()) AddOnce(s->m_onLateUpdate, std::move(cb));
}
void SupportBehavior::RemoveUpdateAction(const Action& cb) {
    if (auto* s = inst()) std::erase(s->m_onUpdate, cb);
}
void SupportBehavior::RemoveFixedUpdateAction(const Action& cb) {
    if (auto* s = inst()) std::erase(s->m_onFixedUpdate, cb);
}
void SupportBehavior::RemoveLateUpdateAction(const Action& cb) {
    if (auto* s = inst()) std::erase(s->m_onLateUpdate, cb);
}
void SupportBehavior::AddCallbackAfter(float sec, Action cb, bool unscaleTime) {
    if (auto* s = inst()) s->AddCbAfter(sec, std::move(cb), unscaleTime);
}
void SupportBehavior::RemoveCallback(const Action& cb) {
    if (auto* s = inst()) s->RemoveCb(cb);
}
void SupportBehavior::RemoveCallbacksOf(const GameObject& object) {
    if (SupportBehavior* s = Get().instance.Get()) std::erase_if(s->m_cbs, [&](const SupportTask& task) { return Owners::Holds(object, task.m_cb.Owner()); });
}
void SupportBehavior::RemoveAllCb() {
    if (auto* s = inst()) s->m_cbs.clear();
}
Routine SupportBehavior::AddCallbackAfter_Coroutine(float sec, Action cb, bool unscaleTime) {
    auto* s = inst();
    return s ? s->AfterCbCoroutine(sec, std::move(cb), unscaleTime) : Routine();
}

void SupportBehavior::AddCbAfter(float s, Action cb, bool unscaleTime) { m_cbs.push_back({std::move(cb), s, unscaleTime}); }
void SupportBehavior::RemoveCb(const Action& cb) {
    std::erase_if(m_cbs, [&](const SupportTask& task) { return task.m_cb == cb; });
}

Routine SupportBehavior::AfterCbCoroutine(float time, Action callBack, bool unTimeScale) {
    if (unTimeScale)
        co_await RealSeconds(time);
    else
        co_await Seconds(time);
    callBack();
}

// One that fails in every frame must not keep the others from running.
static void Call(const SupportBehavior::Action& cb) {
    try {
        cb();
    } catch (...) {
        LogFailure("a frame callback");
    }
}

void SupportBehavior::Run(std::vector<Action>& list) {
    std::erase_if(list, [](const Action& cb) { return !cb.IsAlive(); });
    // Newest first, each once; who was taken out meanwhile is not called any more.
    std::vector<Action> all = list;
    for (size_t i = all.size(); i-- > 0;)
        if (std::find(list.begin(), list.end(), all[i]) != list.end()) Call(all[i]);
}

void SupportBehavior::CountDown(bool unscaled, float elapsed) {
    for (SupportTask& task : m_cbs)
        if (task.m_unTimeScale == unscaled) task.m_duration -= elapsed;
    for (size_t i = m_cbs.size(); i-- > 0;) {
        if (i >= m_cbs.size() || m_cbs[i].m_unTimeScale != unscaled || m_cbs[i].m_duration > 0) continue;
        Action cb = m_cbs[i].m_cb;
        RemoveCb(cb);
        if (!DataStatic::isSceneChange()) Call(cb);  // dropped while one world makes way for another
    }
}

void SupportBehavior::Update() {
    Run(m_onUpdate);
    CountDown(true, Clock::RealDelta());
}
void SupportBehavior::FixedUpdate() {
    Run(m_onFixedUpdate);
    CountDown(false, Clock::FixedStep);
}
void SupportBehavior::LateUpdate() { Run(m_onLateUpdate); }
void SupportBehavior::OnQuit() { Get().appDestroyed = true; }
