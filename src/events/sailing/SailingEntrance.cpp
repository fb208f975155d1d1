// The way from the harbour to the sailing adventure.
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"
#include "models/neighbours/Neighbour.h"
#include "tutorial/TutorialModel.h"
#include "ui/hud/PassingOffers.h"

namespace {
constexpr auto Hint = &TutorialInfo::OpenSailingAdventureTutorialIndex;

struct SailingEntrance : IPassingOffer {
    PassingOffer Look() override {
        SailingAdventureSystem& sailing = SailingAdventureSystem::Inst();
        if (!sailing.CanEnterEvent()) return {};
        auto state = sailing.IsOpened() ? PassingOffer::State::Open : PassingOffer::State::Over;
        return {.state = state, .secondsLeft = sailing.GetLeftTime(), .isNew = TutorialModel::Inst().At(Hint) < 1};
    }
    void Open() override {
        if (TutorialModel::Inst().At(Hint) < 1) TutorialModel::Inst().SetAt(Hint, 1);
        Mgr::uiMgr()->Add<SailingAdventurePanel>();
    }
};

const JoinsGame joins([] {
    EventScheduler::Inst().Join(SailingAdventureSystem::Inst());
    PassingOffers::Place(ePassing::SailingAdventure, &Context::Of<SailingEntrance>());
});
}  // namespace
