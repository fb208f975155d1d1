// Into the worlds beside the harbour, and what can be tried there.
#include "../EnterWorld.h"
#include "../RobotCommand.h"

static const RobotCommand enter("enter", [](Robot&, Words& words) {
    std::string name = words.Next("a world, as GameType names it");
    std::optional<GameType> world = ParseEnum<GameType>(name);
    if (!world) throw RobotError("there is no world " + name);
    if (!EnterWorld(*world)) throw RobotError("he isn't in " + name);
});
