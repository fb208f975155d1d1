// The aquarium's rows in the debug panel.
#include "debug/DebugRow.h"
#include "events/aquarium/AquariumModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// Unlocks an animal at each call: alternately the one that the map's key unlocks, and a random one that a card could unlock.
static void UnlockAnimal() {
    static bool isGetMain = false;
    isGetMain = !isGetMain;
    AquariumSystem& system = AquariumSystem::Inst();
    system.GetAquariumModel().UnlockBiologicalType(system.Board().GetCanUnlockAquariumBiologicalTypes(isGetMain));
}

static const DebugRow rows[] = {
    {GameType::Aquarium, "Unlock Fish Type", "Unlock", &UnlockAnimal},
    {GameType::Aquarium, "Add AquariumMoney", "Add", [] { Player().SetAquariumMoney(1000000000000, false); }},
    {GameType::Aquarium, "Add AquariumCrystal", "Add", [] { Player().SetAquariumCrystal(Player().GetAquariumCrystal() + 2000, false); }},
    {GameType::Aquarium, "Add AquariumDice", "Add", [] { Player().SetAquariumDice(Player().GetAquariumDice() + 10, false); }},
};
