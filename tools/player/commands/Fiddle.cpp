// Somebody who presses whatever he can, without a plan, and wants to go on playing afterwards.
#include <random>

#include "../RobotCommand.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"

// Buttons that a finger reaches now.
static std::vector<Button*> Buttons(Robot& robot) {
    GameObject* screen = Scenes::Find("UIRoot", true);
    std::vector<Button*> all = screen ? screen->GetAllInChildren<Button>() : std::vector<Button*>();
    std::erase_if(all, [&](Button* button) {
        auto hits = Pointers::HitsAt(Canvas::PixelsToWorld(robot.PlaceOf(*button->Object())));
        return hits.empty() || !hits.front()->IsChildOf(button->Object());
    });
    return all;
}

// All panels close, whatever they show or play, and the world's own screen can be used.
static void ComeBack(Robot& robot, const std::string& did) {
    constexpr int Patience = 80;
    int tries = 0;
    auto isFree = [&] { return !DataStatic::isSceneChange() && Mgr::uiMgr()->TopLayerIsMainPanel() && !Buttons(robot).empty(); };
    for (int calm = 0; calm < 5; calm = isFree() ? calm + 1 : 0) {
        if (++tries > Patience) throw RobotError("nothing can be pressed any more after" + did);
        if (!DataStatic::isSceneChange() && !Mgr::uiMgr()->TopLayerIsMainPanel()) robot.TakeOrClose();
        robot.Run(0.7);
    }
}

static void Fiddle(Robot& robot, unsigned seed, int taps) {
    constexpr int AtATime = 60;
    std::mt19937 chance(seed);
    auto upTo = [&](size_t count) { return chance() % count; };
    std::string did;
    for (int i = 1; i <= taps; ++i) {
        size_t what = upTo(100);
        std::vector<Button*> buttons = what < 60 ? Buttons(robot) : std::vector<Button*>();
        if (!buttons.empty()) {
            GameObject& button = *buttons[upTo(buttons.size())]->Object();
            did += " " + button.Path();
            robot.TapAt(robot.PlaceOf(button));
        } else if (what < 64) {
            did += " Back";
            Input::PushKey(Key::Back);
            robot.Run(1.0 / 60);
        } else if (what < 72) {
            robot.Run(double(upTo(30)) / 10);
        } else {
            Vector2 place(upTo(size_t(Device::ScreenSize().x)), upTo(size_t(Device::ScreenSize().y)));
            did += fmt::format(" {:.0f},{:.0f}", place.x / Robot::PixelsPerUnit(), place.y / Robot::PixelsPerUnit());
            robot.TapAt(place);
        }
        if (i % AtATime == 0) ComeBack(robot, std::exchange(did, ""));
    }
}

static const RobotCommand fiddle("fiddle", [](Robot& robot, Words& words) {
    auto seed = unsigned(words.Number("a seed"));
    Fiddle(robot, seed, int(words.Number("how many taps")));
});
