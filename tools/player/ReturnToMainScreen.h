#pragma once
// Closes whatever random taps have opened.
#include "Robot.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/interfaces/ITutorials.h"

// Buttons that a finger can reach now, in all panels or only in `screen`.
inline std::vector<Button*> ButtonsInReach(const Robot& robot, const GameObject* screen = Scenes::Find("UIRoot", true)) {
    std::vector<Button*> all = screen ? screen->GetAllInChildren<Button>() : std::vector<Button*>();
    std::erase_if(all, [&](Button* button) { return !robot.IsInReach(*button->Object()); });
    return all;
}

// Closes all panels. Stops when the main screen can be used or a tutorial is open. `did` lists the last actions for error messages.
inline void ReturnToMainScreen(Robot& robot, const std::string& did) {
    constexpr int Patience = 200;  // tries before giving up; claiming many rewards takes many tries
    int tries = 0;
    auto isFree = [&] { return Service<ITutorials>().IsPanelOpen() || (!DataStatic::isSceneChange() && Mgr::uiMgr()->TopLayerIsMainPanel() && !ButtonsInReach(robot, Mgr::uiMgr()->GetTopLayer()->m_go()).empty()); };
    for (int calm = 0; calm < 5; calm = isFree() ? calm + 1 : 0) {
        if (++tries > Patience) throw RobotError("the main screen can't be used any more after" + did);
        if (!DataStatic::isSceneChange() && !Mgr::uiMgr()->TopLayerIsMainPanel()) robot.TakeOrClose();
        robot.Run(0.7);
    }
    double before = Clock::Now();
    robot.Run(0.1);
    if (Clock::Now() == before && !Service<ITutorials>().IsPanelOpen()) throw RobotError("the game's time has stopped after" + did);
}
