// The way from the harbour to the sailing adventure.
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/shared/EventEntrance.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"

struct SailingEntrance : EventEntrance {
    // What he does in the harbour fulfils missions, too.
    TimedOffer GetOffer() override {
        TimedOffer offer = EventEntrance::GetOffer();
        if (offer.state == TimedOffer::State::Over && !SailingAdventureSystem::Inst().IsHaveEventReady()) offer.state = TimedOffer::State::Away;
        return offer;
    }
    void Enter() override { Mgr::uiMgr()->Add<SailingAdventurePanel>(); }
};

static const AtGameStart joins([] {
    EventScheduler::Inst().Join(SailingAdventureSystem::Inst());
    Context::Of<SailingEntrance>().Lead(SailingAdventureSystem::Inst(), eTimedOffer::SailingAdventure, &TutorialInfo::OpenSailingAdventureTutorialIndex);
});
