#include "framework/ui/widgets/HoldToRepeat.h"

#include "core/EvtDispatcher.h"
#include "engine/Context.h"

void HoldToRepeat::Advance(float delta, float fastAfter, float fastestAfter) {
    if (held_ >= fastestAfter) return;
    held_ += delta;
    fast_ |= held_ >= fastAfter;
    fastest_ |= held_ >= fastestAfter;
}

namespace {
// Receives OnTutorialForceCloseBtn for all buttons. ContinuousClick::Get() applies the last event to its button.
struct TutorialLock : Tracked {
    int eventCount = 0;
    bool allows = true;
    TutorialLock() {
        Subscribe();
        EvtDispatcher::AfterSweep({this, &TutorialLock::Subscribe});
    }
    void Subscribe() {
        EvtDispatcher::Handler handler{this, &TutorialLock::OnTutorialForceCloseBtn};
        EvtDispatcher::RemoveListener(Events::OnTutorialForceCloseBtn, handler);
        EvtDispatcher::AddListener(Events::OnTutorialForceCloseBtn, handler);
    }
    // [whether buttons may repeat clicks again], or [] to forbid it
    void OnTutorialForceCloseBtn(const EventArgs& args) {
        ++eventCount;
        allows = args.Has(0) && args.Get<bool>(0);
    }
    static TutorialLock& Get() { return Context::Of<TutorialLock>(); }
};
}  // namespace

void ContinuousClick::Begin() { lastEventCount_ = TutorialLock::Get().eventCount; }

bool ContinuousClick::Get() const {
    const TutorialLock& tutorial = TutorialLock::Get();
    if (lastEventCount_ != tutorial.eventCount) {
        lastEventCount_ = tutorial.eventCount;
        can_ = canComeBack_ && tutorial.allows;
    }
    return can_;
}

void ContinuousClick::Set(bool can) {
    lastEventCount_ = TutorialLock::Get().eventCount;
    can_ = can;
}
