#include "engine/time/Routine.h"

#include "engine/Context.h"
#include "engine/time/Callback.h"
#include "engine/time/Clock.h"

namespace Routines {
namespace {
struct Due {
    double time;
    uint64_t order;  // with equal times, the routine that began to wait first continues first
    Ref<Promise> routine;
    bool operator<(const Due& other) const { return time != other.time ? time > other.time : order > other.order; }
};
struct Condition {
    bool (*test)(void*);
    void* condition;
    Ref<Promise> routine;
};
struct InFrame {
    int after;  // frame number; the routine continues in the first frame after that one
    Ref<Promise> routine;
};
struct Scheduler {
    std::vector<InFrame> frame;
    std::vector<Ref<Promise>> fixed, end;
    std::vector<Due> scaled, real, detached;  // heaps, earliest time first
    std::vector<Condition> conditions;
    std::vector<Ref<Promise>> awaited;  // awaited routines without an object; StepFrame() ends those whose owner is gone
    std::set<const ComponentType*> warned;
    const Component* starting = nullptr;
    uint64_t order = 0;
    int count = 0;
    ~Scheduler();
};
Scheduler& TheScheduler() { return Context::Of<Scheduler>(); }

void Destroy(Promise& p) { Handle::from_promise(p).destroy(); }

Scheduler::~Scheduler() {
    std::vector<Ref<Promise>> all;
    for (auto* list : {&fixed, &end}) all.insert(all.end(), list->begin(), list->end());
    for (auto* heap : {&scaled, &real, &detached})
        for (Due& due : *heap) all.push_back(due.routine);
    for (Condition& c : conditions) all.push_back(c.routine);
    for (auto& r : all)
        if (r) Destroy(*r);
    while (!frame.empty())  // destroying a routine adds those that waited for it to this list
        for (InFrame& f : std::exchange(frame, {}))
            if (f.routine) Destroy(*f.routine);
}

void Run(Promise& p) {
    if (!Tracked::IsAlive(p.owner)) return Destroy(p);
    p.running = true;
    Handle::from_promise(p).resume();  // may destroy p
}

// Destroys a routine that has ended. The routines that wait for it continue immediately, or end too if it failed.
void Finish(Promise& p) {
    std::vector<Ref<Promise>> waiting = std::exchange(p.waiting, {});
    bool failed = p.failed;
    Destroy(p);
    for (Ref<Promise>& waiter : waiting) {
        if (!waiter) continue;
        if (failed) {
            waiter->failed = true;
            Finish(*waiter);
        } else {
            Run(*waiter);
        }
    }
}

void RunAll(std::vector<Ref<Promise>>& list) {
    std::vector<Ref<Promise>> due = std::move(list);
    list.clear();
    for (Ref<Promise>& r : due)
        if (r) Run(*r);
    if (list.empty()) {  // reuse the old list's memory
        due.clear();
        list = std::move(due);
    }
}

void RunFrame(std::vector<InFrame>& list) {
    int now = Clock::Frame();
    std::vector<InFrame> waiting = std::exchange(list, {});
    for (InFrame& f : waiting) {
        if (f.after >= now)
            list.push_back(std::move(f));
        else if (f.routine)
            Run(*f.routine);
    }
}

constexpr double Now = 1e-9;  // smaller differences in time don't count

void RunDue(std::vector<Due>& heap, double now) {
    while (!heap.empty() && heap.front().time <= now + Now) {
        std::pop_heap(heap.begin(), heap.end());
        Ref<Promise> r = heap.back().routine;
        heap.pop_back();
        if (r) Run(*r);
    }
}

void Wait(std::vector<Due>& heap, Promise& p, double time) {
    heap.push_back({time, TheScheduler().order++, &p});
    std::push_heap(heap.begin(), heap.end());
}

// Marks a routine as waiting. If it was stopped while it ran, it ends here instead, and false is returned.
bool Suspend(Promise& p) {
    p.running = false;
    if (!p.stopped) return true;
    Destroy(p);
    return false;
}
}  // namespace

#ifdef __SANITIZE_ADDRESS__  // lets the sanitizer find the use of routines that have ended
void* Promise::operator new(size_t size) { return ::operator new(size); }
void Promise::operator delete(void* memory, size_t) { ::operator delete(memory); }
#else
// Reuses the memory of routines, because they are created often and in few sizes.
struct Memory {
    void* free[32] = {};  // by size, in steps of 64 bytes
};
static Memory& Frames() {
    static auto* memory = new Memory;
    return *memory;
}

void* Promise::operator new(size_t size) {
    size_t step = (size + 63) / 64;
    if (step >= 32) return ::operator new(size);
    void*& free = Frames().free[step];
    if (!free) return ::operator new(step * 64);
    void* place = free;
    free = *static_cast<void**>(place);
    return place;
}

void Promise::operator delete(void* memory, size_t size) {
    size_t step = (size + 63) / 64;
    if (step >= 32) return ::operator delete(memory);
    *static_cast<void**>(memory) = Frames().free[step];
    Frames().free[step] = memory;
}
#endif

void Promise::SetOwner(Component* c) {
    ++TheScheduler().count;
    owner = c->Identity();
    object = c->Object();
    if (c == TheScheduler().starting) starter = c;
    if (!object || !object->ActiveInHierarchy() || c->IsGone()) {
        Log::Error("a routine of {} can't start: the component was destroyed, or its object is not active", c->Type().name);
        object = nullptr;
        mayRun = false;
        return;
    }
    auto*& first = reinterpret_cast<Promise*&>(object->RoutineHead().first);
    next = first;
    if (first) first->previous = this;
    first = this;
}

void Promise::SetOwner(const Tracked& t) {
    ++TheScheduler().count;
    owner = t.Identity();
    mayRun = Tracked::IsAlive(owner);
}

Promise::~Promise() {
    --TheScheduler().count;
    // If the routine was stopped, the routines that wait for it continue in the next frame.
    for (Ref<Promise>& waiter : waiting) TheScheduler().frame.push_back({Clock::Frame(), std::move(waiter)});
    if (object) {
        if (previous)
            previous->next = next;
        else
            object->RoutineHead().first = next;
        if (next) next->previous = previous;
    }
}

void Promise::Start::await_suspend(Handle h) noexcept { Destroy(h.promise()); }
void Promise::End::await_suspend(Handle h) noexcept { Finish(h.promise()); }

void Promise::unhandled_exception() {
    failed = true;
    LogFailure("a routine");
}

void Resume(Promise& p, When when) {
    if (!Suspend(p)) return;
    Scheduler& s = TheScheduler();
    if (when == When::Frame)
        s.frame.push_back({Clock::Frame(), &p});
    else
        (when == When::FixedStep ? s.fixed : s.end).push_back(&p);
}
void ResumeAfter(Promise& p, float seconds, bool scaled) {
    if (!Suspend(p)) return;
    Scheduler& s = TheScheduler();
    if (seconds <= Now)  // a wait takes at least one frame
        s.frame.push_back({Clock::Frame(), &p});
    else
        Wait(scaled ? s.scaled : s.real, p, (scaled ? Clock::Now() : Clock::RealNow()) + seconds);
}
void ResumeAfterMilliseconds(Promise& p, int milliseconds) {
    if (Suspend(p)) Wait(TheScheduler().detached, p, double(Clock::Milliseconds() + milliseconds));
}
void ResumeIf(Promise& p, bool (*test)(void*), void* condition) {
    if (Suspend(p)) TheScheduler().conditions.push_back({test, condition, &p});
}
void ResumeWith(Promise& p, Promise& other) {
    if (!Suspend(p)) return;
    other.waiting.push_back(&p);
    if (!other.object) TheScheduler().awaited.push_back(&other);
}

void StepFrame() {
    Scheduler& s = TheScheduler();
    for (size_t i = 0; i < s.awaited.size(); ++i)
        if (Ref<Promise> r = s.awaited[i]; r && !r->running && !Tracked::IsAlive(r->owner)) Destroy(*r);
    std::erase_if(s.awaited, [](const Ref<Promise>& r) { return !r; });
    RunFrame(s.frame);
    RunDue(s.scaled, Clock::Now());
    RunDue(s.real, Clock::RealNow());
    RunDue(s.detached, double(Clock::Milliseconds()));
    // Conditions that are added during this loop are tested from the next frame on.
    for (size_t i = 0, count = s.conditions.size(); i < count; ++i) {
        Ref<Promise> r = s.conditions[i].routine;
        if (!r) continue;
        bool holds = false;
        try {
            holds = !Tracked::IsAlive(r->owner) || s.conditions[i].test(s.conditions[i].condition);
        } catch (...) {
            LogFailure("a routine's condition");
            r->failed = true;
            Finish(*r);
            continue;
        }
        if (!holds || !r) continue;
        s.conditions[i].routine.Clear();
        Run(*r);
    }
    std::erase_if(s.conditions, [](const Condition& c) { return !c.routine; });
}
void StepFixed() { RunAll(TheScheduler().fixed); }
void StepEndOfFrame() { RunAll(TheScheduler().end); }
int Count() { return TheScheduler().count; }

namespace {
void Stop(Promise& p) {
    p.stopped = true;
    if (!p.running) Destroy(p);
}
}  // namespace

void StopAllOf(const Component& c) {
    if (!c.Object()) return;
    Tracked::Id id = c.Identity();
    std::vector<Ref<Promise>> mine;
    for (auto* p = static_cast<Promise*>(c.Object()->RoutineHead().first); p; p = p->next)
        if (p->owner == id) mine.push_back(p);
    for (auto& p : mine)
        if (p) Stop(*p);
}

void StopAllOf(GameObject& object) {
    std::vector<Ref<Promise>> all;
    for (auto* p = static_cast<Promise*>(object.RoutineHead().first); p; p = p->next) all.push_back(p);
    for (auto& p : all)
        if (p) Stop(*p);
}

void SetStarting(const Component* component) { TheScheduler().starting = component; }

void SwitchOff(GameObject& object) {
    for (auto* p = static_cast<Promise*>(object.RoutineHead().first); p; p = p->next)
        if (p->starter && TheScheduler().warned.insert(&p->starter->Type()).second)
            Log::Warning("{} on {} is switched off, which ends the routines that it began in Start(): begin them in OnEnable() if they must continue", p->starter->Type().name, object.Path());
    StopAllOf(object);
}
}  // namespace Routines

void Routine::Stop() {
    if (routine_) Routines::Stop(*routine_);
}
