#include "engine/ui/SpriteAtlas.h"

#include "engine/assets/SpriteSheet.h"
#include "engine/render/Picture.h"

namespace {
constexpr int PageSize = 1024, PieceGrid = Picture::PieceGrid;
// The edges of each sprite are repeated around it by at least this many pixels, so that neither smooth sampling nor the smaller copies of a
// page mix it with its neighbours.
constexpr int Margin = 4;

int Cell(int length) { return (length + 2 * Margin + PieceGrid - 1) / PieceGrid * PieceGrid; }

Picture::Piece WithMargin(const SpriteSheet& sheet, int picture, int x, int y) {
    const SpritePicture& size = sheet.Pictures()[size_t(picture)];
    Picture::Piece piece{x, y, Cell(size.width), Cell(size.height), {}};
    piece.pixels.resize(size_t(piece.width) * piece.height * 4);
    auto pixels = sheet.Pixels(picture);
    if (!pixels) return piece;
    uint8_t* to = piece.pixels.data();
    for (int row = 0; row < piece.height; ++row) {
        const uint8_t* from = pixels.get() + size_t(std::clamp(row - Margin, 0, size.height - 1)) * size.width * 4;
        for (int i = 0; i < Margin; ++i, to += 4) std::memcpy(to, from, 4);
        std::memcpy(to, from, size_t(size.width) * 4);
        to += size_t(size.width) * 4;
        for (int i = size.width + Margin; i < piece.width; ++i, to += 4) std::memcpy(to, from + size_t(size.width - 1) * 4, 4);
    }
    return piece;
}
}  // namespace

struct SpriteAtlas::Page {
    struct Corner {
        int picture, x, y;
    };
    int width, height;
    std::vector<int> skyline;  // pixels from the top to the end of each column's filled part
    std::vector<Corner> corners;
    Picture picture;

    Page(const SpriteSheet& sheet, int width, int height)
        : width(width), height(height), skyline(size_t(width / PieceGrid)), picture(width, height, [this, &sheet](int piece) {
              const Corner& corner = corners[size_t(piece)];
              return WithMargin(sheet, corner.picture, corner.x, corner.y);
          }) {}

    // Takes the topmost place of this size below the filled parts of the page. Returns false when there is none.
    bool Take(int index, int wide, int high) {
        int columns = wide / PieceGrid, best = height - high + 1, column = -1;
        for (int x = 0; x + columns <= int(skyline.size()); ++x) {
            int y = *std::max_element(skyline.begin() + x, skyline.begin() + x + columns);
            if (y >= best) continue;
            best = y;
            column = x;
        }
        if (column < 0) return false;
        std::fill_n(skyline.begin() + column, columns, best + high);
        corners.push_back({index, column * PieceGrid, best});
        picture.AddPiece();
        return true;
    }
};

SpriteAtlas::SpriteAtlas(const SpriteSheet& sheet) : sheet(sheet), entries(sheet.Pictures().size()) {}
SpriteAtlas::~SpriteAtlas() = default;

SpriteAtlas::Region SpriteAtlas::Find(int picture) {
    Entry& entry = entries[size_t(picture)];
    entry.lastUse = frame;
    if (entry.place.page) return entry.place;
    const SpritePicture& size = sheet.Pictures()[size_t(picture)];
    int width = Cell(size.width), height = Cell(size.height);
    bool isLarge = std::max(width, height) > PageSize / 2;  // a large sprite gets a page of its own size
    auto page = isLarge ? pages.end() : std::ranges::find_if(pages, [&](auto& page) { return page->Take(picture, width, height); });
    if (page == pages.end()) {
        pages.push_back(std::make_unique<Page>(sheet, isLarge ? width : PageSize, isLarge ? height : PageSize));
        page = pages.end() - 1;
        (*page)->Take(picture, width, height);
    }
    const Page::Corner& corner = (*page)->corners.back();
    Vector2 all((*page)->width, (*page)->height);
    entry.place = {&(*page)->picture, {float(corner.x + Margin) / all.x, float(corner.y + Margin) / all.y, float(size.width) / all.x, float(size.height) / all.y}};
    return entry.place;
}

void SpriteAtlas::BeginFrame() {
    if (++frame % Picture::FramesKept) return;
    constexpr int64_t Few = 2 * PageSize * PageSize;
    int64_t room = 0, seen = 0;
    for (auto& page : pages) room += int64_t(page->width) * page->height;
    for (size_t i = 0; i < entries.size(); ++i)
        if (entries[i].place.page && frame - entries[i].lastUse <= Picture::FramesKept)
            seen += int64_t(Cell(sheet.Pictures()[i].width)) * Cell(sheet.Pictures()[i].height);
    if (room <= Few || seen * 3 > room) return;
    pages.clear();
    for (Entry& entry : entries) entry.place = {};
}
