#pragma once
// Collects what the active camera sees of the scene, as a frame's lists for the renderer.
#include "engine/render/Frame.h"

class SceneView {
public:
    // Leaves out models outside `shown`, a part of the view (0 to 1). False when there is no camera.
    bool Collect(WorldFrame& frame, const Rect& shown = {0, 0, 1, 1});

private:
    void CollectPictures(WorldFrame& frame);
};
