#include "engine/text/TextLayout.h"

#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextComposer.h"

namespace {
// The size in pixels in which a glyph is drawn. Sizes have steps, so that a growing text doesn't fill the atlas.
float DrawnSize(float pixels) {
    float step = pixels < 40 ? 1 : pixels < 80 ? 2 : pixels < 160 ? 4 : 8;
    return std::clamp(std::round(pixels / step) * step, 4.0f, 320.0f);
}

struct GlyphKey {
    uint32_t glyph;
    uint16_t font, size;
    uint16_t outline;  // quarters of a pixel
    uint8_t shift;     // quarters of a pixel
    bool italic;
    bool operator==(const GlyphKey&) const = default;
};

struct HashGlyphKey {
    size_t operator()(const GlyphKey& k) const {
        uint64_t a = uint64_t(k.glyph) << 32 | uint64_t(k.font) << 16 | k.size;
        uint64_t b = uint64_t(k.outline) << 16 | uint64_t(k.shift) << 8 | uint64_t(k.italic);
        return size_t((a ^ b << 40 ^ b << 13) * 0x9E3779B97F4A7C15ull >> 16);
    }
};

template <class T>
void AppendBytes(std::string& key, const T& value) {
    key.append(reinterpret_cast<const char*>(&value), sizeof value);
}
}  // namespace

struct Typesetter::Impl {
    explicit Impl(FontSet set) : fonts(std::move(set)) {}

    const GlyphPicture& Picture(const GlyphKey& key) {
        auto [entry, isNew] = pictures.try_emplace(key);
        if (isNew)
            entry->second = fonts.Face(key.font).Draw({key.glyph, float(key.size), float(key.shift) / 4, float(key.outline) / 4, key.italic}, atlas);
        return entry->second;
    }

    FontStack fonts;
    TextComposer composer{fonts};
    RecentCache<std::shared_ptr<const TextLayout>> layouts{1024};
    std::string key;
    GlyphAtlas atlas;
    std::unordered_map<GlyphKey, GlyphPicture, HashGlyphKey> pictures;
};

Typesetter::Typesetter(FontSet fonts) : impl(std::make_unique<Impl>(std::move(fonts))) {}
Typesetter::~Typesetter() = default;

std::shared_ptr<const TextLayout> Typesetter::LayOut(std::string_view text, const TextStyle& style, Vector2 box) {
    std::string& key = impl->key;
    key.clear();
    for (float value : {style.size, style.minSize, style.lineHeight, style.letterSpacing, box.x, box.y}) AppendBytes(key, value);
    AppendBytes(key, style.maxLines);
    for (int value : {int(style.bold) | style.italic << 1 | style.tags << 2 | style.tabular << 3 | style.wrap << 4,
                      int(style.fit) | int(style.align) << 2 | int(style.anchor) << 4 | int(style.direction) << 6})
        key += char(value);
    key += text;
    if (auto* known = impl->layouts.Find(key)) return *known;
    auto layout = std::make_shared<TextLayout>();
    impl->composer.Compose(text, style, box, *layout);
    return impl->layouts.Add(key, std::move(layout));
}

Vector2 Typesetter::Measure(std::string_view text, const TextStyle& style, float maxWidth) {
    auto layout = LayOut(text, style, {maxWidth, 0});
    return {layout->Width(), layout->Height()};
}

void Typesetter::SetLanguage(const std::string& code) {
    impl->fonts.SetLanguage(code);
    impl->layouts.Clear();
}

void Typesetter::Quads(const TextLayout& layout, const TextStyle& style, float pixelsPerUnit, std::vector<GlyphQuad>& out) {
    if (!(pixelsPerUnit > 0.01f)) return;
    const float unit = 1 / pixelsPerUnit;
    auto add = [&](GlyphQuad::Layer layer, float drop) {
        const bool isOutline = layer == GlyphQuad::Layer::Outline;
        const auto outline = uint16_t(isOutline ? std::clamp(std::lround(style.outline * pixelsPerUnit * 4), 1l, 255l) : 0);
        for (const TextLayout::Glyph& glyph : layout.glyphs) {
            const float wanted = glyph.size * pixelsPerUnit, drawn = DrawnSize(wanted);
            // Stretched glyphs aren't sharp, so stretch only those below 3 or above 330 pixels, for which there is no drawn size.
            const float stretch = wanted > 330 || wanted < 3 ? wanted / drawn : 1;
            const float x = glyph.x * pixelsPerUnit, left = std::floor(x + (drawn < 40 ? 0.125f : 0.5f));
            const auto shift = uint8_t(drawn < 40 ? std::clamp(int((x - left) * 4 + 0.5f), 0, 3) : 0);
            const GlyphPicture& picture = impl->Picture({glyph.index, glyph.font, uint16_t(drawn), outline, shift, glyph.italic});
            if (picture.width == 0) continue;
            const float base = std::round((glyph.y - drop) * pixelsPerUnit);
            GlyphQuad quad;
            quad.place = {(left + float(picture.left) * stretch) * unit, (base + float(picture.top - picture.height) * stretch) * unit,
                          float(picture.width) * stretch * unit, float(picture.height) * stretch * unit};
            quad.x = picture.x;
            quad.y = picture.y;
            quad.width = picture.width;
            quad.height = picture.height;
            quad.page = picture.page;
            quad.layer = layer;
            quad.letter = glyph.letter;
            quad.color = isOutline ? style.outlineColor : style.color;
            if (isOutline) quad.color.a *= style.color.a;
            else if (glyph.hasColor)
                quad.color = {float(glyph.color >> 24) / 255, float(glyph.color >> 16 & 255) / 255, float(glyph.color >> 8 & 255) / 255,
                              float(glyph.color & 255) / 255 * style.color.a};
            out.push_back(quad);
        }
    };
    if (style.outline > 0) {
        if (style.outlineDrop != 0) add(GlyphQuad::Layer::Outline, style.outlineDrop);
        add(GlyphQuad::Layer::Outline, 0);
    }
    add(GlyphQuad::Layer::Fill, 0);
}

bool Typesetter::StartFrame() {
    if (!impl->atlas.IsOverBudget()) return false;
    impl->atlas.Clear();
    impl->pictures.clear();
    return true;
}

GlyphAtlas& Typesetter::Atlas() { return impl->atlas; }
