#pragma once
// For trying out a device's motor: calls VibrateLight() at each tap on the world.
#include "engine/scene/Object.h"

class VibrationTest : public Component {
    REFLECTED
public:
    void Awake() override;
};
