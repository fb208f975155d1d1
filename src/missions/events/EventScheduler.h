#pragma once
// Opens the timed events, one at a time. When all have had their turn they begin anew with the next start of a chapter.
#include <vector>

#include "missions/events/EventWindow.h"

class EventScheduler {
public:
    static EventScheduler& Inst();
    void Join(IEventSystem& system);  // an event world does so when its model is there; until then its days don't pass
    void CheckAllActivity(bool isSceneStart);
    void Initial();  // their records are new

private:
    std::vector<IEventSystem*> ByPriority();
    std::vector<Ref<IEventSystem>> systems_;
};
