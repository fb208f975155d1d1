#pragma once
// The base of components that adapt to a text or sprite in each LateUpdate(). LateUpdate() also runs in the frame that opens a panel,
// before Start(), because the content may change after Awake().
#include "engine/scene/Object.h"

class AdaptsToContent : public Component {
    REFLECTED
public:
    void Awake() override;
    void Start() override;
    void LateUpdate() override = 0;
};
