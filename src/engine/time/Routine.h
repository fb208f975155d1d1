#pragma once
// Coroutines that wait, for example for seconds or for a condition. A member function of a component (or of anything Tracked) that returns
// Routine starts when it is called, and continues after each co_await. It ends with its owner; a component's routine also ends when its
// object is deactivated. Take arguments by value. Create texts and lists on the line before a co_await, not inside its expression.
#include <concepts>
#include <coroutine>
#include <type_traits>

#include "engine/scene/Object.h"

struct Routine;

namespace Routines {

struct Promise;
using Handle = std::coroutine_handle<Promise>;

struct Promise : Tracked {
    // The owner of a member function's routine is the function's object; for a free function, it is the first argument.
    template <class O, class... A>
        requires std::derived_from<std::remove_cvref_t<O>, Tracked>
    Promise(O& owner, A&&...) {
        if constexpr (std::derived_from<std::remove_cvref_t<O>, Component>)
            SetOwner(const_cast<std::remove_cvref_t<O>*>(&owner));
        else
            SetOwner(static_cast<const Tracked&>(owner));
    }
    Promise() = delete;
    ~Promise() override;

    Routine get_return_object();
    struct Start {
        Promise& promise;
        bool await_ready() const noexcept { return promise.mayRun; }
        void await_suspend(Handle) noexcept;  // the owner can't run the routine, so the routine ends immediately
        void await_resume() const noexcept {}
    };
    struct End {
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle) noexcept;
        void await_resume() const noexcept {}
    };
    Start initial_suspend() noexcept { return {*this}; }
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

    Tracked::Id owner;
    GameObject* object = nullptr;                  // the component's object, whose deactivation ends the routine; null for other owners
    Promise *previous = nullptr, *next = nullptr;  // in the list of the object's routines
    const Component* starter = nullptr;            // the owner, if the routine began in the owner's Start(); else null
    std::vector<Ref<Promise>> waiting;   // routines that wait for this one
    bool mayRun = true, running = true, stopped = false, failed = false;

private:
    void SetOwner(Component* component);
    void SetOwner(const Tracked& owner);
};

// When a routine continues: in the next frame, at the next fixed step, or at the next end of a frame.
enum class When { Frame, FixedStep, EndOfFrame };
void Resume(Promise& routine, When when);
void ResumeAfter(Promise& routine, float seconds, bool scaled);
void ResumeAfterMilliseconds(Promise& routine, int milliseconds);
void ResumeIf(Promise& routine, bool (*test)(void*), void* condition);
void ResumeWith(Promise& routine, Promise& other);  // continues `routine` when `other` has ended or was stopped

// Engine::Step() calls the Step functions.
void StepFrame();
void StepFixed();
void StepEndOfFrame();
void StopAllOf(const Component& component);
void StopAllOf(GameObject& object);
void SwitchOff(GameObject& object);            // stops a deactivated object's routines; warns of those that began in Start()
void SetStarting(const Component* component);  // the component whose Start() runs now; null afterwards
int Count();  // routines that run or wait now

}  // namespace Routines

// The handle of a started routine. The routine continues even if its handle is discarded.
struct [[maybe_unused]] Routine {
    using promise_type = Routines::Promise;
    Routine() = default;
    explicit Routine(Routines::Promise* p) : routine_(p) {}
    bool IsRunning() const { return bool(routine_); }
    void Stop();

    // co_await on a routine waits until that routine has ended. If it fails during the wait, the waiting routine ends, too.
    bool await_ready() const { return !routine_; }
    void await_suspend(Routines::Handle waiter) { Routines::ResumeWith(waiter.promise(), *routine_); }
    void await_resume() const {}

private:
    Ref<Routines::Promise> routine_;
};

inline Routine Routines::Promise::get_return_object() { return Routine(this); }

struct Seconds {  // scaled: the wait stops while the time scale is 0
    float seconds;
    explicit Seconds(float wait) : seconds(wait) {}
    bool await_ready() const { return false; }
    void await_suspend(Routines::Handle h) { Routines::ResumeAfter(h.promise(), seconds, true); }
    void await_resume() const {}
};
struct RealSeconds {
    float seconds;
    explicit RealSeconds(float wait) : seconds(wait) {}
    bool await_ready() const { return false; }
    void await_suspend(Routines::Handle h) { Routines::ResumeAfter(h.promise(), seconds, false); }
    void await_resume() const {}
};
// Real milliseconds, including pauses and the whole length of slow frames; 0 continues immediately.
struct Milliseconds {
    int milliseconds;
    explicit Milliseconds(int wait) : milliseconds(wait) {}
    bool await_ready() const { return milliseconds <= 0; }
    void await_suspend(Routines::Handle h) { Routines::ResumeAfterMilliseconds(h.promise(), milliseconds); }
    void await_resume() const {}
};
namespace Routines {
struct WaitFor {
    When when;
    bool await_ready() const { return false; }
    void await_suspend(Handle h) { Resume(h.promise(), when); }
    void await_resume() const {}
};
}  // namespace Routines
inline Routines::WaitFor NextFrame() { return {Routines::When::Frame}; }
inline Routines::WaitFor NextFixedStep() { return {Routines::When::FixedStep}; }
inline Routines::WaitFor EndOfFrame() { return {Routines::When::EndOfFrame}; }

// Until([this] { return ready_; }) tests immediately, then once a frame.
template <class F>
struct Until {
    static_assert(std::is_trivially_copyable_v<F> && std::is_trivially_destructible_v<F>,
                  "capture only this, plain numbers and references to local variables");
    F test;
    explicit Until(F f) : test(f) {}
    bool await_ready() { return test(); }
    void await_suspend(Routines::Handle h) {
        Routines::ResumeIf(h.promise(), [](void* f) -> bool { return (*static_cast<F*>(f))(); }, &test);
    }
    void await_resume() const {}
};
