#pragma once
// The button in the harbour that leads to a world which is open for some days. It shows how long, points the way until the player has been
// there once, and promises the world before he has earned it.
//
//     entrance.Lead(event, eTimedOffer::AquariumAdventure, &TutorialInfo::OpenAquariumTutorialIndex);   // once, before the game begins
#include "missions/events/EventWindow.h"
#include "tutorial/TutorialModel.h"
#include "ui/management/TimedOffers.h"

class EventEntrance : public ITimedOffer {
public:
    void Lead(BaseEventsModel& event, eTimedOffer place, TutorialModel::Hint hint);
    TimedOffer GetOffer() override;
    void Open() override;

protected:
    virtual void Enter();  // its world

private:
    Ref<BaseEventsModel> event_;
    TutorialModel::Hint hint_ = nullptr;
};
