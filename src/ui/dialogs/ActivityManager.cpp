#include "ui/dialogs/ActivityManager.h"

#include <map>

#include "core/TimeUtils.h"
#include "core/Try.h"
#include "engine/Context.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "ui/dialogs/LoadingPanel.h"

static std::map<ActivityType, bool (*)()>& Greetings() {
    static std::map<ActivityType, bool (*)()> all;
    return all;
}
Greeting::Greeting(ActivityType step, bool (*show)()) { Greetings()[step] = show; }

ActivityManager& ActivityManager::Inst() { return Context::Of<ActivityManager>(); }

// Begins the chain of panels once after each start of the game and once on each new day, even if an earlier day's chain hasn't finished.
// Does nothing while something else must come first, such as a tutorial or an open panel; a later call then begins the chain.
void ActivityManager::InspectActivity() {
    DateTime today = TimeUtils::GetDateTime().Date();
    if (greeted_ >= today || Service<ITutorials>().IsPanelOpen() || OfflineTimeCounter::inst()->IsWaiting() || (!Mgr::uiMgr()->Get<LoadingPanel>() && !Mgr::uiMgr()->TopLayerIsMainPanel())) return;
    greeted_ = today;
    Show(0);
}

void ActivityManager::NextActivityUI() {
    if (step_ >= 0) Show(step_ + 1);
}

void ActivityManager::Skip() {
    step_ = int(ActivityType::GiftBag) + 1;
    greeted_ = DateTime(DateTime::MaxTicks);
}

// The offers Vip and GiftBag wait until the player has built the second machine or reached the second chapter.
static bool MayOffer() {
    PlayerModel& player = *DataStatic::player();
    MachineModel* second = player.GetMachineModelById(2);
    return player.GetCurrentChapterUseIndex() > 0 || (second && second->IsUnlocked());
}

void ActivityManager::Show(int step) {
    for (step_ = step; step_ <= int(ActivityType::GiftBag); ++step_) {
        auto greeting = Greetings().find(ActivityType(step_));
        if (greeting == Greetings().end() || (step_ >= int(ActivityType::Vip) && !MayOffer())) continue;
        bool isShown = false, isWell = false;
        Try("greeting the player", [&] {
            isShown = greeting->second();
            isWell = true;
        });
        if (isShown) return;
        if (!isWell) break;
    }
    AppStatic().CanFocusMachine = true;
}
