// The harbour's button for the sailing adventure.
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/shared/EventEntrance.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"

struct SailingEntrance : EventEntrance {
    // Hide the button when the event's days are over and no prize is left.
    TimedOffer GetOffer() override {
        TimedOffer offer = EventEntrance::GetOffer();
        if (offer.state == TimedOffer::State::Over && !SailingAdventureSystem::Inst().IsHaveEventReady()) offer.state = TimedOffer::State::Away;
        return offer;
    }
    void Enter() override { Mgr::uiMgr()->Add<SailingAdventurePanel>(); }
};

static const AtGameStart joins([] {
    EventScheduler::Inst().Join(SailingAdventureSystem::Inst());
    Context::Of<SailingEntrance>().Register(SailingAdventureSystem::Inst(), eTimedOffer::SailingAdventure, &TutorialInfo::OpenSailingAdventureTutorialIndex);
});
