#include "core/EvtDispatcher.h"

#include "engine/Context.h"
#include "engine/data/EnumNames.h"

const EventArgs::Value& EventArgs::At(size_t index) const {
    if (index >= values_.size()) throw std::out_of_range(fmt::format("event argument {} is missing", index));
    return values_[index];
}
void EventArgs::Fail(size_t index) { throw std::invalid_argument(fmt::format("event argument {} is of another kind", index)); }

namespace {
using Handlers = std::vector<EvtDispatcher::Handler>;
constexpr size_t KeyCount = size_t(EnumRange<Events>::last) + 1;
struct State {
    std::array<std::optional<Handlers>, KeyCount> evts, evtSceneDis;
    std::vector<Callback<void()>> afterSweep;
};
State& Get() { return Context::Of<State>(); }
}  // namespace

void EvtDispatcher::AddListener(Events evt, Handler cb, bool isSceneChange) {
    auto add = [&](std::optional<Handlers>& list) {
        if (!list) list.emplace();
        list->push_back(cb);
    };
    add(Get().evts[size_t(evt)]);
    if (isSceneChange) add(Get().evtSceneDis[size_t(evt)]);
}

void EvtDispatcher::RemoveListener(Events evt, const Handler& cb) {
    for (auto* lists : {&Get().evts, &Get().evtSceneDis})
        if (auto& list = (*lists)[size_t(evt)]) std::erase(*list, cb);
}

void EvtDispatcher::RemoveListener(Events evt) { Get().evts[size_t(evt)].reset(); }
bool EvtDispatcher::HasEvent(Events evt) { return Get().evts[size_t(evt)].has_value(); }

void EvtDispatcher::Trigger(Events evt, const EventArgs& param) {
    auto& list = Get().evts[size_t(evt)];
    if (!list || list->empty()) return;
    // Over the live list: a handler may remove itself and others.
    for (size_t i = list->size(); i-- > 0;) {
        if (!list || i >= list->size()) {
            Log::Error("evt Index was out of range!");
            continue;
        }
        Handler handler = (*list)[i];
        if (!handler) {
            Log::Error("evt is NULL!!");
            continue;
        }
        try {
            handler(param);
        } catch (const std::exception& e) {
            Log::Error("Event is Trigger:{}:{}", EnumName(evt), e.what());
        } catch (...) {
            Log::Error("Event is Trigger:{}:unknown failure", EnumName(evt));
        }
    }
}

void EvtDispatcher::RemoveAllListener() {
    State& s = Get();
    for (size_t key = KeyCount; key-- > 0;)
        if (s.evts[key] && !s.evtSceneDis[key]) s.evts[key]->clear();
    for (auto& list : s.evtSceneDis) list.reset();
    std::erase_if(s.afterSweep, [](const Callback<void()>& c) { return !c.IsAlive(); });
    auto again = s.afterSweep;
    for (const auto& subscribe : again) subscribe();
}

void EvtDispatcher::AfterSweep(Callback<void()> subscribe) {
    auto& all = Get().afterSweep;
    if (std::find(all.begin(), all.end(), subscribe) == all.end()) all.push_back(std::move(subscribe));
}
