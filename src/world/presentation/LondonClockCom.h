#pragma once
// A clock on a tower. It shows the player's own time, so he sees how late it is.
#include "engine/scene/Object.h"

class LondonClockCom : public Component {
    LISTED
public:
    enum class RotationForward { X, Y, Z };  // which way the dial looks
    void Update() override;

private:
    RotationForward forward_ = RotationForward::Z;
    Ref<GameObject> hour_, minute_;  // hands that point up at twelve
    int64_t shown_ = -1;
};
