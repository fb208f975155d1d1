#pragma once
// An open door in front of a painted one. It is visible only while somebody walks through.
#include "engine/scene/Object.h"

class DoorwayCom : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void OnDisable() override;
    static void OpenAt(Vector3 place, float seconds);  // opens the door near this place, if there is one

private:
    void Open(float seconds);
};
