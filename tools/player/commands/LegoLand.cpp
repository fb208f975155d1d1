// The theme park.
#include "../GrownPark.h"
#include "../RobotCommand.h"

static const RobotCommand rides("rides", [](Robot&, Words& words) { GrowPark(int(words.Number("a level"))); });
