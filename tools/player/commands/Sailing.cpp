// The sailing adventure: "sail 300" opens it and gives him 300 points.
#include "../RobotCommand.h"
#include "events/sailing/SailingAdventureSystem.h"

static const RobotCommand sail("sail", [](Robot&, Words& words) {
    SailingAdventureSystem& sailing = SailingAdventureSystem::Inst();
    SailingAdventureSystem::ShowSample();
    sailing.model.SetEventPoints(sailing.model.GetEventPoints() + int(words.Number("how many points")), true);
});
