#pragma once
// Rocks a little, as boats do on calm water.
#include "engine/scene/Object.h"

class BobCom : public Component {
    LISTED
public:
    void Awake() override;
    void Update() override;

private:
    Vector3 rest_{0, 0, 0};
    Quaternion turn_{1, 0, 0, 0};
};
