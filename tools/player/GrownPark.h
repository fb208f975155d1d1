#pragma once
// The theme park as somebody has it who has played there for days.
#include "events/park/LegoLandModel.h"

inline void GrowPark(int level) {
    for (const auto& ride : LegoLandModel::Inst().GetAllMachineModels()) ride->SetMachineLevel(std::min(level, ride->MaxLv()));
}
