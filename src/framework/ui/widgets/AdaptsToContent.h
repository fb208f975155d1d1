#pragma once
// What adapts to a text or a picture in each LateUpdate, and suits it already in the frame that opens a panel. Its own steps haven't
// begun then, and what it adapts to may change after it has woken.
#include "engine/scene/Object.h"

class AdaptsToContent : public Component {
    REFLECTED
public:
    void Awake() override;
    void Start() override;
    void LateUpdate() override = 0;
};
