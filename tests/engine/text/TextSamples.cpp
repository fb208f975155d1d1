/*
 * Loads the fonts for the text tests and paints rounded boxes and glyphs into an array of colours.
 * Fill and Text turn design units into pixels with the sheet's scale, and both write through
 * Blend, which clips at the borders and mixes by coverage. Later calls therefore cover earlier
 * ones. At reads single pixels back for checks, and Save packs them all into a PNG.
 */
#include "TextSamples.h"

#include "engine/render/Frame.h"
#include "engine/render/Picture.h"
#include "engine/text/GlyphAtlas.h"

const FontSet& TextSamples::Fonts() {
    // Read once, at the first call, and shared afterwards. The path is relative, so the tests must
    // run in the folder that holds content.
    static const FontSet fonts = FontSet::Read("content/fonts/fonts.txt");
    return fonts;
}

bool TextSamples::HasGameFonts() {
    return std::any_of(Fonts().Files().begin(), Fonts().Files().end(), [](const FontFile& file) { return file.path.string().find("baloo") != std::string::npos; });
}

TextSamples::Sheet::Sheet(int width, int height, float pixelsPerUnit, Color paper)
    : scale(pixelsPerUnit), width(width), height(height), pixels(size_t(width) * size_t(height), paper) {}

void TextSamples::Sheet::Blend(int x, int y, Color color, float coverage) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    Color& under = pixels[size_t(y) * size_t(width) + size_t(x)];
    float a = color.a * coverage;
    under = {Math::Lerp(under.r, color.r, a), Math::Lerp(under.g, color.g, a), Math::Lerp(under.b, color.b, a), 1};
}

void TextSamples::Sheet::Fill(Rect place, float corner, Color color) {
    Rect r{place.x * scale, place.y * scale, place.width * scale, place.height * scale};
    corner *= scale;
    for (int y = int(r.y); y <= int(r.YMax()); ++y)
        for (int x = int(r.x); x <= int(r.XMax()); ++x) {
            Vector2 half{r.width / 2, r.height / 2};
            // The signed distance from the pixel's centre to the rounded edge, negative inside.
            // Half a pixel inside gives full coverage, a centre right on the edge gives 0.5, and
            // half a pixel outside gives none, which smooths the border.
            Vector2 away = glm::abs(Vector2(float(x) + 0.5f, float(y) + 0.5f) - r.Center()) - half + corner;
            float distance = glm::length(glm::max(away, Vector2(0))) + std::min(std::max(away.x, away.y), 0.0f) - corner;
            Blend(x, y, color, Math::Clamp01(0.5f - distance));
        }
}

void TextSamples::Sheet::Text(Typesetter& typesetter, const std::string& text, const TextStyle& style, Rect place) {
    std::vector<GlyphQuad> quads;
    typesetter.Quads(*typesetter.LayOut(text, style, {place.width, place.height}), style, scale, quads);
    // Glyph quads count y upwards from the bottom of the place, while the sheet counts downwards,
    // hence the subtraction below. Whole pixels keep the glyph bitmaps sharp, as they are copied
    // one to one.
    float left = std::round(place.x * scale), bottom = std::round(place.YMax() * scale);
    for (const GlyphQuad& quad : quads) {
        const uint8_t* page = typesetter.Atlas().Pixels(quad.page);
        int x0 = int(std::lround(left + quad.place.x * scale)), y0 = int(std::lround(bottom - quad.place.YMax() * scale));
        for (int y = 0; y < quad.height; ++y)
            for (int x = 0; x < quad.width; ++x)
                Blend(x0 + x, y0 + y, quad.color, float(page[(quad.y + y) * GlyphAtlas::PageWidth + quad.x + x]) / 255);
    }
}

// Rounds down to the pixel that contains the position, which must lie within the sheet.
Color TextSamples::Sheet::At(float x, float y) const { return pixels[size_t(y * scale) * size_t(width) + size_t(x * scale)]; }

void TextSamples::Sheet::Save(const std::string& path) const {
    Picture picture(width, height);
    for (size_t i = 0; i < pixels.size(); ++i) {
        uint32_t color = PackColor(pixels[i]);
        std::memcpy(picture.Pixels() + i * 4, &color, 4);
    }
    std::string error;
    if (!SavePng(std::move(picture), path, error)) Log::Error("{}", error);
}
