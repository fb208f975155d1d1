#pragma once
// Plays like somebody who looks after the factory: taps each belt that has energy for less than 50 seconds.
#include "core/TimeCounter.h"
#include "engine/Engine.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

inline void KeepBeltsRunning() {
    for (const auto& [wharf, energy] : BeltEnergeSystem::Inst().GetAllTimeCount()) {
        if (energy.CurrentTime() >= 50 || !SplineInitCom::inst()) continue;
        const WharfCom* built = SplineInitCom::inst()->GetWharfComById(int(wharf) + 1);
        if (MainConveyorBeltCom* belt = built ? built->mainBelt() : nullptr; belt && belt->Object()->ActiveInHierarchy()) belt->OnClick();
    }
}

// Plays one second with 30 frames, which needs half the work of 60.
inline void PlayASecond() {
    for (int frame = 0; frame < 30; ++frame) Engine::Step(1.0 / 30);
    KeepBeltsRunning();
}
