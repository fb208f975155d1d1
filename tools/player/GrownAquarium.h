#pragma once
// An aquarium after days of play: all animals are unlocked, and each tank has the given level, which must not exceed its highest.
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumSystem.h"

inline void GrowAquarium(int level) {
    AquariumModel& aquarium = AquariumSystem::Inst().GetAquariumModel();
    for (const auto& tank : aquarium.GetAllAquariumBuildingModel()) {
        aquarium.UnlockBiologicalType(tank->GetMainFishType());
        for (AquariumBiologicalTypes companion : tank->GetSpecialFishes()) aquarium.UnlockBiologicalType(companion);
        tank->SetLv(level);
    }
}
