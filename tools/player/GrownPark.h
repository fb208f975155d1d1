#pragma once
// The theme park after days of play: all rides have the given level or their highest.
#include "events/park/LegoLandModel.h"

inline void GrowPark(int level) {
    for (const auto& ride : LegoLandModel::Inst().GetAllMachineModels()) ride->SetMachineLevel(std::min(level, ride->MaxLv()));
}
