// Into the worlds beside the harbour, and what can be tried there.
#include "../EnterWorld.h"
#include "../RobotCommand.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/christmas/ChristmasModel.h"
#include "events/park/LegoLandModel.h"

// Whoever comes by the harbour's button finds the event open, so what he does there counts. Here he needs neither the stars nor the season.
static void OpenEvent(GameType world) {
    for (BaseEventsModel* event : std::initializer_list<BaseEventsModel*>{&LegoLandModel::Inst(), &AquariumSystem::Inst(), &ChristmasModel::Inst()}) {
        if (event->GetGameType() != world) continue;
        AppStatic().OpenSailingAdventureIndex = 0;
        event->OpenEvent();
        if (!event->IsUnderWay()) event->EventOpen();
    }
}

static const RobotCommand enter("enter", [](Robot&, Words& words) {
    std::string name = words.Next("a world, as GameType names it");
    std::optional<GameType> world = ParseEnum<GameType>(name);
    if (!world) throw RobotError("there is no world " + name);
    if (WaitForWorld()) OpenEvent(*world);
    if (!EnterWorld(*world)) throw RobotError("he isn't in " + name);
});
