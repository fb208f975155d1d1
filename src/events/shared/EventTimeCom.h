#pragma once
// A capsule that shows how long an event still lasts. On the event's last day, it is red. Template: EventTime.
#include "engine/scene/Ref.h"
#include "engine/time/Routine.h"

class BaseEventsModel;

class EventTimeCom : public Component {
    REFLECTED
public:
    void Follow(BaseEventsModel& event);
    void OnEnable() override;

private:
    Routine Tick();
    void Refresh();
    Ref<BaseEventsModel> event_;
};
