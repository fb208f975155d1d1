#pragma once
// The sprites that are shown, packed on textures. Each is read when it is first drawn, so what nobody sees takes no memory,
// and sprites from anywhere are drawn together.
#include <memory>
#include <vector>

#include "engine/Math.h"

class Picture;
class SpriteSheet;

class SpriteAtlas {
public:
    struct Region {
        const Picture* page = nullptr;
        Rect uv;  // of the whole sprite on its page
        Rect Part(const Rect& part) const { return {uv.x + uv.width * part.x, uv.y + uv.height * part.y, uv.width * part.width, uv.height * part.height}; }
    };

    explicit SpriteAtlas(const SpriteSheet& sheet);
    ~SpriteAtlas();
    // Where the sheet's picture lies; good for this frame.
    Region Find(int picture);
    // Once most of it hasn't been seen for a while, it starts over with what still is.
    void BeginFrame();

private:
    struct Page;
    struct Entry {
        Region place;
        int lastUse = 0;
    };
    const SpriteSheet& sheet;
    std::vector<std::unique_ptr<Page>> pages;
    std::vector<Entry> entries;  // by picture
    int frame = 0;
};
