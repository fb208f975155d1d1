// Nine machines at high levels, three ships, full heaps, and guests from every door.
#include "../tools/player/GrownVillage.h"
#include "WorldBench.h"

static const WorldBench village{{.name = "the Christmas village with all its machines and guests", .type = GameType::Christmas, .grow = [] { GrowVillage(100); }}};
