#pragma once
// Opens the timed events, one at a time. When all have had their turn, the one that ended first begins anew. What still waits in an event,
// its Claims, is the player's when its days are over.
#include <vector>

#include "missions/events/EventWindow.h"

class EventScheduler {
public:
    static EventScheduler& Inst();
    void Join(IEventSystem& system);  // an event world does so when its model is there; until then its days don't pass
    void CheckAllActivity(bool isSceneStart);  // a new round begins only with the start of a chapter
    void CheckEvents();                        // the same in a harbour that stays open for days
    void Initial();  // their records are new
    bool IsUnderWay(GameType world);
    bool IsClosed(GameType world);  // not a day is left, not even one for its prizes

private:
    void CheckEvents(bool canBeginAnew);
    std::vector<IEventSystem*> ByPriority();
    std::vector<Ref<IEventSystem>> systems_;
};
