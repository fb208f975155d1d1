#pragma once
// Taps each belt that is about to stop, as a player does who looks after his factory.
#include "core/TimeCounter.h"
#include "engine/scene/Scene.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"

inline void KeepBeltsRunning() {
    for (auto* belt : Scenes::FindAll<MainConveyorBeltCom>()) {
        TimeCounter* energy = BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(belt->BeltId() - 1));
        if (energy && energy->CurrentTime() < 50) belt->OnClick();
    }
}
