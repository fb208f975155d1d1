#pragma once
// Camera movements for tutorials.
#include "engine/scene/Object.h"
#include "tutorial/Targets.h"
#include "world/presentation/CameraMovementController.h"

inline void ZoomIn() { CameraMovementController::ZoomCtr(true, 0.3f, 0.3f); }
inline void ZoomOut() { CameraMovementController::ZoomCtr(false, 0.2f, 0.3f); }
// Keeps the player from moving the camera until ZoomOut() or the end of the tutorial.
inline void HoldView() {
    if (auto* camera = CameraMovementController::inst()) camera->SetControl(false);
}
inline void LookAt(const char* target) {
    if (GameObject* object = Targets::Find(target)) CameraMovementController::MoveTo(object->Position());
}
