#include "events/shared/EventEntrance.h"

#include "models/DataStatic.h"
#include "models/PlayerModel.h"

void EventEntrance::Register(BaseEventsModel& event, eTimedOffer place, TutorialModel::Hint hint) {
    event_ = &event;
    hint_ = hint;
    TimedOffers::Place(place, this);
}

TimedOffer EventEntrance::GetOffer() {
    using State = TimedOffer::State;
    EventSystemState state = event_->GetEventSystemState();
    return {.state = state == EventSystemState::Visual   ? State::Preview
                     : state == EventSystemState::Opened ? State::Open
                     : state == EventSystemState::Reward ? State::Over
                                                         : State::Away,
            .secondsLeft = event_->GetLeftTime(),
            .isNew = TutorialModel::Inst().At(hint_) < 1};
}

void EventEntrance::Open() {
    if (TutorialModel::Inst().At(hint_) < 1) TutorialModel::Inst().SetAt(hint_, 1);
    Enter();
}

void EventEntrance::Enter() { DataStatic::player()->ChangeChapter(event_->GetGameType(), -1); }
