#pragma once
// A player who looks after his factory: he taps each belt that is about to stop.
#include "core/TimeCounter.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"

inline void KeepBeltsRunning() {
    for (auto* belt : Scenes::FindAll<MainConveyorBeltCom>()) {
        TimeCounter* energy = BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(belt->BeltId() - 1));
        if (energy && energy->CurrentTime() < 50) belt->OnClick();
    }
}

// For long games: 30 frames a second give the same answers as 60, for less work.
inline void PlayASecond() {
    for (int frame = 0; frame < 30; ++frame) Engine::Step(1.0 / 30);
    KeepBeltsRunning();
}
