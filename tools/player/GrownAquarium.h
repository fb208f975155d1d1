#pragma once
// An aquarium after days of play: all animals are unlocked, and each tank has the given level, which must not exceed its highest.
#include "engine/data/EnumNames.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumSystem.h"

inline void GrowAquarium(int level) {
    AquariumModel& aquarium = AquariumSystem::Inst().GetAquariumModel();
    for (int animal = 1; animal <= int(AquariumBiologicalTypes::HammerheadShark); ++animal) aquarium.UnlockBiologicalType(AquariumBiologicalTypes(animal));
    for (const auto& tank : aquarium.GetAllAquariumBuildingModel()) tank->SetLv(level);
}
