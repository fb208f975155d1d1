#include "engine/text/GlyphAtlas.h"

PixelRect GlyphAtlas::TakeDirty(int page) {
    return std::exchange(pages[page].dirty, {});
}

// Each row of a page has glyphs of about the same height, and is filled from the left.
GlyphAtlas::Region GlyphAtlas::Add(int width, int height) {
    width += 2;
    height += 2;
    if (width > PageWidth || height > PageHeight) throw std::length_error("a glyph is larger than an atlas page");
    auto take = [&](Page& page, Shelf& shelf) {
        int x = shelf.x, y = shelf.y;
        shelf.x += width;
        PixelRect& d = page.dirty;
        int right = d.IsEmpty() ? x + width : std::max(d.x + d.width, x + width);
        int bottom = d.IsEmpty() ? y + height : std::max(d.y + d.height, y + height);
        d.x = d.IsEmpty() ? x : std::min(d.x, x);
        d.y = d.IsEmpty() ? y : std::min(d.y, y);
        d.width = right - d.x;
        d.height = bottom - d.y;
        return Region{uint16_t(x + 1), uint16_t(y + 1), uint8_t(&page - pages.data())};
    };
    for (Page& page : pages) {
        for (Shelf& shelf : page.shelves)
            if (height <= shelf.height && shelf.height <= height + 3 + height / 8 && shelf.x + width <= PageWidth) return take(page, shelf);
        int tall = std::min((height + 3) & ~3, PageHeight - page.bottom);
        if (tall < height) continue;
        page.shelves.push_back({page.bottom, tall, 0});
        page.bottom += tall;
        return take(page, page.shelves.back());
    }
    if (pages.size() > 255) throw std::length_error("the glyph atlas is full");
    Page page;
    page.pixels.reset(static_cast<uint8_t*>(std::calloc(size_t(PageWidth), PageHeight)));
    if (!page.pixels) throw std::bad_alloc();
    pages.push_back(std::move(page));
    return Add(width - 2, height - 2);
}
