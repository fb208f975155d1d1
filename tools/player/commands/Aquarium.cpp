// Commands for the aquarium.
#include "../GrownAquarium.h"
#include "../RobotCommand.h"
#include "../EventPlay.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumManager.h"
#include "events/shared/BattlePass.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// Claims rewards, rolls all dice, and opens and upgrades one tank after another.
static void PlayAquarium(Robot& robot, double seconds) {
    Robot::NeedPlayer();
    const auto& tanks = AquariumSystem::Inst().GetAquariumModel().GetAllAquariumBuildingModel();
    size_t next = 0;
    for (double end = Clock::Now() + seconds; Clock::Now() < end; robot.Run(0.5)) {
        if (robot.Find("MonopolyPanel") && Mgr::uiMgr()->CurPanelCount() <= 3) {
            bool hasDice = DataStatic::player()->GetAquariumDice() > 0;
            if (AquariumSystem::Inst().Board().CanPlayDice()) robot.TapIfFree(hasDice ? "MonopolyPanel/Bottom/StartBtn" : "MonopolyPanel/Bottom/BackBtn");
            continue;
        }
        if (!Mgr::uiMgr()->TopLayerIsMainPanel()) {
            bool isBusy = robot.TakeGift() || robot.TapIfFree("MachineBuildPanel/Root/BuildBtn") || (IsCheap(*tanks[next], tanks) && robot.TapIfFree("AquariumBuildingPanel/MainBg/Top/BuildBtn"));
            if (!isBusy) robot.TakeOrClose();
            continue;
        }
        if (ClaimInStrip(robot, "AquariumTopPanel", *BattlePass::Of(GameType::Aquarium))) continue;
        if (DataStatic::player()->GetAquariumDice() > 0) {
            robot.Tap("AquariumMainPanel/Bottom/Adventure");
            continue;
        }
        next = (next + 1) % tanks.size();
        AquariumBuildingModel& tank = *tanks[next];
        if (tank.IsUnlock() ? IsCheap(tank, tanks) : tank.CanUnlock()) AquariumSystem::Inst().GetAquariumManager()->GetBuilding(tank.Id())->OnClick();
    }
}

static const RobotCommand aquariumCommands[] = {
    {"tanks", [](Robot&, Words& words) {
         Robot::NeedPlayer();
         GrowAquarium(int(words.Number("a level")));
     }},
    {"aquarium", [](Robot& robot, Words& words) { PlayAquarium(robot, words.Number("seconds")); }},
};
