#pragma once
// What the active camera sees of the scene, as one frame's lists for the renderer.
#include "engine/render/Frame.h"

class SceneView {
public:
    // False when there is no camera.
    bool Collect(WorldFrame& frame);

private:
    void CollectPictures(WorldFrame& frame);
};
