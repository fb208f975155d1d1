#pragma once
// All enabled sprites, texts and particle effects of the world, for SceneView.
#include <vector>

class Particles;
class WorldSprite;
class WorldText;

struct WorldPictureList {
    std::vector<WorldSprite*> sprites;
    std::vector<WorldText*> texts;
    std::vector<Particles*> particles;
    static WorldPictureList& Get();
};
