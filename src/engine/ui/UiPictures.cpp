#include "engine/ui/UiPictures.h"

#include "engine/Context.h"
#include "engine/render/Picture.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/UiResources.h"

UiPictures::UiPictures() = default;
UiPictures::~UiPictures() = default;
UiPictures& UiPictures::Get() { return Context::Of<UiPictures>(); }

SpriteAtlas& UiPictures::Sprites() {
    if (!sprites_) sprites_ = std::make_unique<SpriteAtlas>(UiResources::Get().Sheet());
    return *sprites_;
}

const Picture* UiPictures::Glyphs(int page) {
    const GlyphAtlas& atlas = UiResources::Get().Letters().Atlas();
    while (page >= int(glyphs_.size())) glyphs_.push_back(std::make_unique<Picture>(GlyphAtlas::PageWidth, GlyphAtlas::PageHeight, atlas.Pixels(int(glyphs_.size()))));
    return glyphs_[size_t(page)].get();
}

const Picture* UiPictures::Repeating(const std::string& name) {
    auto [at, isNew] = repeating_.try_emplace(name);
    const Sprite* sprite = isNew ? UiResources::Get().FindSprite(name) : nullptr;
    if (!sprite) return at->second.get();
    const SpriteSheet& sheet = UiResources::Get().Sheet();
    const SpritePicture& size = sheet.Pictures()[size_t(sprite->picture)];
    auto pixels = sheet.Pixels(sprite->picture);
    if (!pixels) return nullptr;
    at->second = std::make_unique<Picture>(size.width, size.height);
    at->second->Put(0, 0, size.width, size.height, pixels.get());
    at->second->repeat = at->second->mips = at->second->premultiplied = true;
    return at->second.get();
}

void UiPictures::BeginFrame() {
    Sprites().BeginFrame();
    if (UiResources::Get().Letters().StartFrame()) glyphs_.clear();
}

void UiPictures::EndFrame() {
    GlyphAtlas& atlas = UiResources::Get().Letters().Atlas();
    for (int page = 0; page < atlas.Pages() && page < int(glyphs_.size()); ++page)
        if (PixelRect d = atlas.TakeDirty(page); !d.IsEmpty())
            glyphs_[size_t(page)]->Changed(d.x, d.y, d.width, d.height);
}
