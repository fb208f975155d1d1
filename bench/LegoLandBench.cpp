// Eight rides that turn, and a board with its monster.
#include "../tools/player/GrownPark.h"
#include "WorldBench.h"

static const WorldBench park{{.name = "the theme park with all its rides and guests", .type = GameType::LegoLand, .grow = [] { GrowPark(100); }}};
