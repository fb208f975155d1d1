#pragma once
// An open door before one that is only painted. It is there while somebody goes through, who steps out of the dark and into it.
#include "engine/scene/Object.h"

class DoorwayCom : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void OnDisable() override;
    static void OpenAt(Vector3 place, float seconds);  // the one there, if there is one

private:
    void Open(float seconds);
};
