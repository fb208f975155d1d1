#pragma once
// Moves the texture of a belt.
#include "engine/scene/Object.h"

class TolviUvScrollDemo : public Component {
    REFLECTED
public:
    enum class MoveType { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    void SetSpeed(float metres);  // metres a second, without the factor of managers
    void SetSpeedBuff(float factor) { speedBuff_ = factor; }
    void SetPause(bool on) { pause_ = on; }
    void Start() override;
    void LateUpdate() override;

private:
    void UpdateManagerSpeed();
    MoveType moveType_ = MoveType::BottomToTop;
    float speed_ = 1, speedBuff_ = 1, managerSpeed_ = 1;
    bool pause_ = false;
};
