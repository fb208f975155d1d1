// The way from the harbour to the sailing adventure.
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/shared/EventEntrance.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"

struct SailingEntrance : EventEntrance {
    // What he does in the harbour fulfils missions, too.
    PassingOffer Look() override {
        PassingOffer offer = EventEntrance::Look();
        if (offer.state == PassingOffer::State::Over && !SailingAdventureSystem::Inst().IsHaveEventReady()) offer.state = PassingOffer::State::Away;
        return offer;
    }
    void Enter() override { Mgr::uiMgr()->Add<SailingAdventurePanel>(); }
};

static const JoinsGame joins([] {
    EventScheduler::Inst().Join(SailingAdventureSystem::Inst());
    Context::Of<SailingEntrance>().Lead(SailingAdventureSystem::Inst(), ePassing::SailingAdventure, &TutorialInfo::OpenSailingAdventureTutorialIndex);
});
