#pragma once
// The fonts of a set, opened when a text first needs them, and the runs of letters shaped with them lately.
#include "engine/text/FontFace.h"
#include "engine/text/RecentCache.h"

class FontStack {
public:
    static constexpr uint16_t None = 0xFFFF;

    explicit FontStack(FontSet fonts);

    // The first font of the weight that has the letter. Letters that no font has get the first font's empty box.
    uint16_t FontOf(uint32_t code, bool bold);
    FontFace& Face(uint16_t font);

    // Adds the glyphs in the order in which they are seen.
    void Shape(uint16_t font, std::span<const uint32_t> text, bool rightToLeft, bool tabular, std::vector<ShapedGlyph>& out);

    // Some scripts draw the same character differently for each language: "ja", "zh", "zh-HK".
    void SetLanguage(const std::string& code);
    bool IsEmpty() const { return files.empty(); }

private:
    // A glyph and its advance in front of a certain other letter; NaN when the two need real shaping.
    struct Pair {
        uint32_t glyph = 0;
        float advance = -1;
    };
    static constexpr uint32_t Letters = 0x60;  // from the blank on; the last one stands for the end
    using Pairs = std::array<Pair, Letters * Letters>;

    uint16_t Search(uint32_t code, bool bold);
    bool ShapeNumber(uint16_t font, std::span<const uint32_t> text, bool tabular, std::vector<ShapedGlyph>& out);
    Pair MeasurePair(uint16_t font, uint32_t letter, uint32_t next, bool tabular);

    std::vector<FontFile> files;
    FontLibrary library;
    std::vector<std::unique_ptr<FontFace>> faces;
    std::array<uint16_t, 0x250> common[2];
    std::unordered_map<uint32_t, uint16_t> others[2];
    std::vector<std::unique_ptr<Pairs>> pairs;  // two a font: for usual and for equally wide digits
    RecentCache<std::vector<ShapedGlyph>> runs{1024};
    std::string key;
    std::vector<ShapedGlyph> shaped;
};
