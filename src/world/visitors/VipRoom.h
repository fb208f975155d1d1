#pragma once
// Strolls about in a rectangle: walks somewhere, looks round for a while, and walks on.
#include "world/logistics/WorkerBaseCom.h"

class VipRoom : public WorkerBaseCom {
    LISTED
public:
    void Start() override;

private:
    Vector3 GetRandomPos() const;
    Routine Stroll();
    Ref<GameObject> moveBound;  // its two children are opposite corners
};
