// The way from the harbour to the sailing adventure.
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/shared/EventEntrance.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"
#include "models/neighbours/Neighbour.h"

struct SailingEntrance : EventEntrance {
    void Enter() override { Mgr::uiMgr()->Add<SailingAdventurePanel>(); }
};

static const JoinsGame joins([] {
    EventScheduler::Inst().Join(SailingAdventureSystem::Inst());
    Context::Of<SailingEntrance>().Lead(SailingAdventureSystem::Inst(), ePassing::SailingAdventure, &TutorialInfo::OpenSailingAdventureTutorialIndex);
});
