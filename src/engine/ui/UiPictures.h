#pragma once
// The sprite and glyph pages as the renderer takes them, shared by widgets and by sprites and texts in the world.
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class Picture;

class UiPictures {
public:
    UiPictures();
    ~UiPictures();
    static UiPictures& Get();
    const Picture* Sprites(int page);
    const Picture* Glyphs(int page);
    // One sprite as a texture of its own, which starts again beyond its edges; none when it is missing.
    const Picture* Repeating(const std::string& sprite);
    void BeginFrame();  // before the first text of a frame
    void EndFrame();    // takes over what was drawn into the glyph pages

private:
    std::vector<std::unique_ptr<Picture>> sprites_, glyphs_;
    std::unordered_map<std::string, std::unique_ptr<Picture>> repeating_;
};
