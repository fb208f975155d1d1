#pragma once
// Runs callbacks of any code: in each Update(), FixedUpdate() or LateUpdate(), or once after some seconds. When a timed callback runs, all
// equal ones are removed.
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"

struct SupportTask {
    Callback<void()> m_cb;
    float m_duration = 0;
    bool m_unTimeScale = false;
    int m_frame = Clock::Frame();  // the frame in which the callback was added
};

class SupportBehavior : public Component {
    REFLECTED
public:
    using Action = Callback<void()>;
    static SupportBehavior* inst();  // null from the moment the application quits

    static void AddUpdateAction(Action cb);
    static void AddFixedUpdateAction(Action cb);
    static void AddLateUpdateAction(Action cb);
    static void RemoveUpdateAction(const Action& cb);
    static void RemoveFixedUpdateAction(const Action& cb);
    static void RemoveLateUpdateAction(const Action& cb);
    // If the callback becomes due during a change of world, it is dropped. AddCallbackAfter_Coroutine() calls it even then.
    static void AddCallbackAfter(float sec, Action cb, bool unscaleTime);
    static void RemoveCallback(const Action& cb);
    static void StaticRemoveCb(const Action& cb) { RemoveCallback(cb); }
    static void RemoveCallbacksOf(const GameObject& object);  // removes timed callbacks owned by the object or anything below it
    static void RemoveAllCb();
    static Routine AddCallbackAfter_Coroutine(float sec, Action cb, bool unscaleTime);
    static void StopCallbackCoroutine(Routine routine) { routine.Stop(); }

    void AddCbAfter(float s, Action cb, bool unscaleTime);
    void RemoveCb(const Action& cb);
    Routine AfterCbCoroutine(float time, Action callBack, bool unTimeScale);

    void Update() override;
    void FixedUpdate() override;
    void LateUpdate() override;
    void OnQuit() override;

private:
    void CountDown(bool unscaled, float elapsed);
    Listeners<> m_onUpdate, m_onFixedUpdate, m_onLateUpdate;
    std::vector<SupportTask> m_cbs;
};
