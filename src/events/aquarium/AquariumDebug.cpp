// What testers may do in the aquarium.
#include "debug/DebugRow.h"
#include "events/aquarium/AquariumModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static PlayerModel& Player() { return *DataStatic::player(); }

// By turns an animal that a key would bring, and any other.
static void UnlockAnimal() {
    static bool isGetMain = false;
    isGetMain = !isGetMain;
    AquariumModel& aquarium = AquariumSystem::Inst().GetAquariumModel();
    if (!aquarium.HaveBiologicalCanUnlock()) return;
    AquariumBiologicalTypes drawn = aquarium.GetRandomTypes();
    for (int tries = 0; tries < 50 && isGetMain && !AquariumModel::IsMainFish(drawn); ++tries) drawn = aquarium.GetRandomTypes();
    aquarium.UnlockBiologicalType(drawn);
}

static const DebugRow rows[] = {
    {GameType::Aquarium, "Unlock Fish Type", "Unlock", &UnlockAnimal},
    {GameType::Aquarium, "Add AquariumMoney", "Add", [] { Player().SetAquariumMoney(1000000000000, false); }},
    {GameType::Aquarium, "Add AquariumCrystal", "Add", [] { Player().SetAquariumCrystal(Player().GetAquariumCrystal() + 2000, false); }},
    {GameType::Aquarium, "Add AquariumDice", "Add", [] { Player().SetAquariumDice(Player().GetAquariumDice() + 10, false); }},
};
