#pragma once
// What the active camera sees of the scene, as one frame's lists for the renderer.
#include "engine/render/Frame.h"

class SceneView {
public:
    // Only what may be seen in this part of the picture, 0 to 1. False when there is no camera.
    bool Collect(WorldFrame& frame, const Rect& shown = {0, 0, 1, 1});

private:
    void CollectPictures(WorldFrame& frame);
};
