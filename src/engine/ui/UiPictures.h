#pragma once
// Sprites and glyphs as the renderer takes them, shared by widgets and by sprites and texts in the world.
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
    // One sprite as a texture of its own, which starts again beyond its edges; none when it is missing.
    const Picture* Repeating(const std::string& sprite);
    void BeginFrame();  // before the first sprite and text of a frame
    void EndFrame();    // takes over what was drawn into the glyph pages

private:
    std::unique_ptr<SpriteAtlas> sprites_;
    std::vector<std::unique_ptr<Picture>> glyphs_;
    std::unordered_map<std::string, std::unique_ptr<Picture>> repeating_;
};
