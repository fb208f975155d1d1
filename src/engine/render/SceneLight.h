#pragma once
// The light of a scene's time of day: from its sky, from its ground and from the sun (linear, 0 to 1). Without this component it is noon.
#include "engine/render/Frame.h"
#include "engine/scene/Object.h"

class SceneLight : public Component {
    REFLECTED
public:
    static WorldLight Current();  // from the SceneLight that was enabled last; noon if it is off
    void OnEnable() override;

private:
    Vector3 sky_ = WorldLight().sky, ground_ = WorldLight().ground, sun_ = WorldLight().sun;
};
