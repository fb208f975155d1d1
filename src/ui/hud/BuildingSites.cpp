#include "ui/hud/BuildingSites.h"

#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"

static void Step(IBuildPanelModel& building) {
    BuildProgress progress = building.GetBuildProgress();
    if (progress == BuildProgress::Unlock) return;
    DateTime end = TimeUtils::GetDateTime().AddSeconds(building.GetUnlockTimeSceonds());
    bool isWrong = building.GetUnlockTime() > end;  // the building began while the device's date was in the future
    if (progress == BuildProgress::Lock || isWrong) BeginBuilding(building);
    else if (building.GetMaxUnlockTime() <= 0) building.SetBuildProgress(BuildProgress::Unlock);
}

void StepBuildingSites() {
    if (!Mgr::uiMgr()->TopLayerIsMainPanel()) return;
    PlayerModel& player = *DataStatic::player();
    int chapter = player.GetCurrentChapterUseIndex(), stars = player.GetCurrentNormalChapter()->GetStarNum();
    MarketModel& market = *player.GetMarketModel();
    if (chapter > 1 && market.GetBuildProgress() != BuildProgress::Unlock) market.SetBuildProgress(BuildProgress::Unlock);
    if (chapter == 1 && (stars > 1 || market.GetBuildProgress() == BuildProgress::Build)) Step(market);
    // The restaurant's tutorial starts the building, so do nothing before that.
    bool isFarEnough = chapter > 1 || (chapter == 1 && stars > 2);
    if (isFarEnough && Service<ITutorials>().HasFinishOpenResantTutorial()) Step(*player.GetRestaurantModel());
}
