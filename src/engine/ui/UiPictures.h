#pragma once
// Sprites and letters in the form that the renderer draws, shared by widgets and by sprites and texts in the world.
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/ui/SpriteAtlas.h"

class UiPictures {
public:
    UiPictures();
    ~UiPictures();
    static UiPictures& Get();
    SpriteAtlas& Sprites();
    const Picture* Glyphs(int page);
    // A sprite as a texture of its own, which repeats beyond its edges; null when it is missing.
    const Picture* Repeating(const std::string& sprite);
    void BeginFrame();  // call before the first sprite or text of a frame
    void EndFrame();    // passes new letters to the renderer

private:
    std::unique_ptr<SpriteAtlas> sprites_;
    std::vector<std::unique_ptr<Picture>> glyphs_;
    std::unordered_map<std::string, std::unique_ptr<Picture>> repeating_;
};
