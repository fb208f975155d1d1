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

void UiPictures::BeginFrame() { UiResources::Get().Letters().StartFrame(); }

void UiPictures::EndFrame() {
    GlyphAtlas& atlas = UiResources::Get().Letters().Atlas();
    for (int page = 0; page < atlas.Pages() && page < int(glyphs_.size()); ++page)
        if (PixelRect d = atlas.TakeDirty(page); !d.IsEmpty())
            glyphs_[size_t(page)]->Put(d.x, d.y, d.width, d.height, atlas.Pixels(page) + size_t(d.y) * GlyphAtlas::PageSize + d.x, GlyphAtlas::PageSize);
}
