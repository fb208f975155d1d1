#pragma once
// Fits the picture of the first screen to any screen: it keeps its shape and reaches all edges.
#include "engine/scene/Object.h"

class PreLoadingPanelCom : public Component {
    LISTED
public:
    void Awake() override;

private:
    void Fit();
    Ref<GameObject> background_;
};
