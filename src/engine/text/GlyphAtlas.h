#pragma once
// The drawn glyphs, as 8-bit coverage in pages of a fixed size. The atlas grows by pages, until Typesetter::StartFrame() finds it over its
// budget and empties it.
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <vector>

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
    bool IsEmpty() const { return width <= 0 || height <= 0; }
};

class GlyphAtlas {
public:
    static constexpr int PageWidth = 2048, PageHeight = 1024;

    int Pages() const { return int(pages.size()); }
    // PageWidth x PageHeight bytes, top row first. Their address stays the same until Clear().
    const uint8_t* Pixels(int page) const { return pages[page].pixels.get(); }
    // The part of a page that has changed since the last call; empty when nothing did.
    PixelRect TakeDirty(int page);

    struct Region {
        uint16_t x, y;
        uint8_t page;
    };
    // Reserves space for a glyph, with an empty pixel around it. Throws std::length_error when the glyph doesn't fit into a page, or when
    // 256 pages are full.
    Region Add(int width, int height);
    uint8_t* At(Region place) { return pages[place.page].pixels.get() + size_t(place.y) * PageWidth + place.x; }

    bool IsOverBudget() const { return Pages() > Budget; }
    void Clear() { pages.clear(); }

private:
    static constexpr int Budget = 8;
    struct Shelf {
        int y, height, x;
    };
    struct Free {
        void operator()(uint8_t* memory) const { std::free(memory); }
    };
    struct Page {
        std::unique_ptr<uint8_t[], Free> pixels;  // from calloc, so that parts without glyphs take no memory
        std::vector<Shelf> shelves;
        int bottom = 0;
        PixelRect dirty;
    };
    std::vector<Page> pages;
};
