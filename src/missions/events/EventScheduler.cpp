#include "missions/events/EventScheduler.h"

#include "engine/Context.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

using enum EventSystemState;

EventScheduler& EventScheduler::Inst() { return Context::Of<EventScheduler>(); }

void EventScheduler::Join(IEventSystem& system) {
    std::erase_if(systems_, [&](const Ref<IEventSystem>& known) { return !known || known.Get() == &system; });
    systems_.emplace_back(&system);
}

std::vector<IEventSystem*> EventScheduler::ByPriority() {
    std::vector<IEventSystem*> systems;
    for (const auto& system : systems_)
        if (system) systems.push_back(system.Get());
    std::stable_sort(systems.begin(), systems.end(), [](IEventSystem* a, IEventSystem* b) { return a->CompareTo(*b) < 0; });
    return systems;
}

void EventScheduler::Initial() {
    for (IEventSystem* system : ByPriority()) system->Initial();
}

static bool OpenFirst(const std::vector<IEventSystem*>& systems) {
    for (IEventSystem* system : systems)
        if (system->GetEventSystemState() == Ready) return system->OpenEvent(), true;
    return false;
}

void EventScheduler::CheckAllActivity(bool isSceneStart) {
    if (isSceneStart) Initial();
    std::vector<IEventSystem*> systems = ByPriority();
    // Also one that can't be entered now, since it may be again before its days are over.
    if (systems.empty() || std::any_of(systems.begin(), systems.end(), [](IEventSystem* system) { return system->IsUnderWay(); })) return;
    if (OpenFirst(systems) || !isSceneStart || DataStatic::player()->GetCurrentChapterUseIndex() <= 0) return;
    DataStatic::player()->ResetAllActivity();
    OpenFirst(ByPriority());
}
