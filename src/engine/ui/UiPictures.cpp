#include "engine/ui/UiPictures.h"

#include "engine/Context.h"
#include "engine/render/Picture.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/UiResources.h"

UiPictures::UiPictures() = default;
UiPictures::~UiPictures() = default;
UiPictures& UiPictures::Get() { return Context::Of<UiPictures>(); }

const Picture* UiPictures::Sprites(int page) {
    if (page >= int(sprites_.size())) sprites_.resize(size_t(page) + 1);
    auto& picture = sprites_[size_t(page)];
    if (!picture) {
        const SpriteSheet& sheet = UiResources::Get().Sheet();
        const SpritePage& file = sheet.Pages()[size_t(page)];
        picture = std::make_unique<Picture>(file.width, file.height, [&sheet, page] { return sheet.Pixels(page); });
        picture->mips = true;
        picture->premultiplied = true;
    }
    return picture.get();
}

const Picture* UiPictures::Glyphs(int page) {
    while (page >= int(glyphs_.size())) glyphs_.push_back(std::make_unique<Picture>(GlyphAtlas::PageSize, GlyphAtlas::PageSize, Picture::Format::Coverage));
    return glyphs_[size_t(page)].get();
}

const Picture* UiPictures::Repeating(const std::string& name) {
    auto [at, isNew] = repeating_.try_emplace(name);
    const Sprite* sprite = isNew ? UiResources::Get().FindSprite(name) : nullptr;
    if (!sprite) return at->second.get();
    const SpriteSheet& sheet = UiResources::Get().Sheet();
    const SpritePage& page = sheet.Pages()[size_t(sprite->page)];
    auto place = [](float part, int size) { return std::clamp(int(part * float(size) + 0.5f), 0, size); };
    int left = place(sprite->uv.x, page.width), right = place(sprite->uv.XMax(), page.width);
    int top = place(sprite->uv.y, page.height), low = place(sprite->uv.YMax(), page.height);
    auto pixels = sheet.Pixels(sprite->page);
    if (!pixels || right <= left || low <= top) return nullptr;
    at->second = std::make_unique<Picture>(right - left, low - top);
    at->second->Put(0, 0, right - left, low - top, pixels.get() + (size_t(top) * size_t(page.width) + size_t(left)) * 4, page.width * 4);
    at->second->repeat = at->second->mips = at->second->premultiplied = true;
    return at->second.get();
}

void UiPictures::BeginFrame() { UiResources::Get().Letters().StartFrame(); }

void UiPictures::EndFrame() {
    GlyphAtlas& atlas = UiResources::Get().Letters().Atlas();
    for (int page = 0; page < atlas.Pages() && page < int(glyphs_.size()); ++page)
        if (PixelRect d = atlas.TakeDirty(page); !d.IsEmpty())
            glyphs_[size_t(page)]->Put(d.x, d.y, d.width, d.height, atlas.Pixels(page) + size_t(d.y) * GlyphAtlas::PageSize + d.x, GlyphAtlas::PageSize);
}
