// Into the worlds beside the harbour, and what can be tried there.
#include "../RobotCommand.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static const RobotCommand enter("enter", [](Robot& robot, Words& words) {
    std::string name = words.Next("a world, as GameType names it");
    std::optional<GameType> world = ParseEnum<GameType>(name);
    if (!world) throw RobotError("there is no world " + name);
    DataStatic::player()->ChangeChapter(*world, -1);
    robot.Run(8);
    if (AppStatic().GameType != *world) throw RobotError("he isn't in " + name);
});
