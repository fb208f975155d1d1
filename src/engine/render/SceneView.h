#pragma once
// Fills a frame's lists with the scene, as the active camera shows it, for the renderer.
#include "engine/render/Frame.h"

class Particles;
class WorldSprite;
class WorldText;

class SceneView {
public:
    // `shown` is the visible part of the view (0 to 1): models too far outside it to be visible are left out. Returns false when there is no camera.
    bool Collect(WorldFrame& frame, const Rect& shown = {0, 0, 1, 1});

private:
    static void CollectPictures(WorldFrame& frame);
    static void AddQuads(WorldFrame& frame, const WorldSprite&);
    static void AddQuads(WorldFrame& frame, const WorldText&);
    static void AddQuads(WorldFrame& frame, const Particles&);
};
