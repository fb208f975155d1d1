// Commands for the theme park.
#include "../GrownPark.h"
#include "../RobotCommand.h"
#include "../EventPlay.h"
#include "engine/time/Clock.h"
#include "events/shared/BattlePass.h"
#include "events/park/LegoLandSystem.h"
#include "events/park/LegoManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// Claims rewards, rolls all dice, opens the next ride and upgrades the others, one after another.
static void PlayPark(Robot& robot, double seconds) {
    Robot::NeedPlayer();
    int ride = 0;
    for (double end = Clock::Now() + seconds; Clock::Now() < end; robot.Run(0.5)) {
        const auto& rides = LegoLandModel::Inst().GetAllMachineModels();
        if (!Mgr::uiMgr()->TopLayerIsMainPanel()) {
            bool isBusy = robot.TakeGift() || robot.TapIfFree("MachineBuildPanel/Root/MultiResBuildBtn") || (IsCheap(*rides[size_t(ride)], rides) && robot.TapIfFree("LegoLandBuildingPanel/MainBg/Top/BuildBtn"));
            if (!isBusy) robot.TakeOrClose();
            continue;
        }
        if (LegoLandSystem::Inst().IsPlaying()) continue;
        if (ClaimInStrip(robot, "LegoLandTopPanel", *BattlePass::Of(GameType::LegoLand))) continue;
        if (DataStatic::player()->GetLegoLandDice() > 0) {
            robot.Tap("LegoLandMainPanel/Bottom/StartBtn");
            continue;
        }
        ride = (ride + 1) % int(rides.size());
        if (!rides[size_t(ride)]->IsUnlock() && !rides[size_t(ride)]->CanUnlock()) ride = 0;
        if (!rides[size_t(ride)]->IsUnlock() || IsCheap(*rides[size_t(ride)], rides)) LegoManager::Visit(ride + 1);
    }
}

static const RobotCommand legoLandCommands[] = {
    {"roll", [](Robot&, Words& words) {
         Robot::NeedPlayer();
         LegoLandSystem::Inst().onValuedDicePlay();  // points the camera at the dice
         if (!LegoLandSystem::Inst().DicePlay(int(words.Number("a total")))) throw RobotError("the dice can't be rolled now");
     }},
    {"rides", [](Robot&, Words& words) {
         Robot::NeedPlayer();
         GrowPark(int(words.Number("a level")));
     }},
    {"park", [](Robot& robot, Words& words) { PlayPark(robot, words.Number("seconds")); }},
};
