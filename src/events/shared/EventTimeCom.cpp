#include "events/shared/EventTimeCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "missions/events/EventWindow.h"
#include "ui/management/TimedOffers.h"

FIELDS_OF(EventTimeCom, Component)

void EventTimeCom::Follow(BaseEventsModel& event) {
    event_ = &event;
    Refresh();
}

void EventTimeCom::OnEnable() { Tick(); }
Routine EventTimeCom::Tick() {
    for (;;) {
        Refresh();
        co_await Seconds(1);
    }
}

void EventTimeCom::Refresh() {
    if (!event_) return;
    constexpr double LastDay = 86400;
    double seconds = event_->GetLeftTime();
    Need<Image>(Object())->SetSprite(seconds > LastDay ? "ui/time" : "ui/time_last");
    Need<Text>(Object(), "TimeTxt")->SetText(TimedOffers::TimeLeft(seconds));
}
