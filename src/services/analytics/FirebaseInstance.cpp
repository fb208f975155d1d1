#include "services/analytics/FirebaseInstance.h"

#include "engine/Context.h"
#include "engine/Log.h"
#include "framework/MainLoop.h"
#include "services/analytics/IMeasuringServices.h"

namespace {
struct State : Tracked {
    bool hasStart = false, isIniting = false, available = false;
    Signal<bool> initCb;

    void OnChecked(bool isAvailable) {
        isIniting = false;
        available = isAvailable;
        if (!available) Log::Error("The analytics service can't be used");
        initCb(available);
    }
};
State& Get() { return Context::Of<State>(); }
}  // namespace

void FirebaseInstance::Init() {
    State& state = Get();
    if (std::exchange(state.hasStart, true)) return;
    state.isIniting = true;
    Ref<State> self = &state;
    Ask<IMeasuringServices>().CheckAnalytics([self](bool isAvailable) {
        MainLoop::Post([self, isAvailable] {
            if (self) self->OnChecked(isAvailable);
        });
    });
}

void FirebaseInstance::InitIfOK(Callback<void(bool)> cb) {
    Init();
    State& state = Get();
    state.isIniting ? state.initCb.Add(std::move(cb)) : cb(state.available);
}

void FirebaseInstance::RemoveCb(const Callback<void(bool)>& cb) { Get().initCb.Remove(cb); }
