#pragma once
// The sign above a heap that shows how full it is.
#include "engine/scene/Object.h"

class WorldText;

class WarehouseHeapInfoCom : public Component {
    REFLECTED
public:
    void Show(int currentCount, int maxCount, Vector3 top);

private:
    Ref<WorldText> text_;
    float offsetY_ = 1.5f;
};
