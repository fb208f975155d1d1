#pragma once
// The button in the harbour that leads to an event world or to the sailing adventure. It shows the time left, draws attention to itself
// until the player has been there once, and announces the event before the player can enter it.
//
//     entrance.Register(event, eTimedOffer::AquariumAdventure, &TutorialInfo::OpenAquariumTutorialIndex);   // once, before the game begins
#include "missions/events/EventWindow.h"
#include "tutorial/TutorialModel.h"
#include "ui/management/TimedOffers.h"

class EventEntrance : public ITimedOffer {
public:
    void Register(BaseEventsModel& event, eTimedOffer place, TutorialModel::Hint hint);
    TimedOffer GetOffer() override;
    void Open() override;

protected:
    virtual void Enter();  // changes to the event's world

private:
    Ref<BaseEventsModel> event_;
    TutorialModel::Hint hint_ = nullptr;
};
