// The aquarium.
#include "../GrownAquarium.h"
#include "../RobotCommand.h"

static const RobotCommand halls("halls", [](Robot&, Words& words) { GrowAquarium(int(words.Number("a level"))); });
