#pragma once
// Lays out texts of any of the game's languages in a box and turns them into quads for the renderer. Laying out
// needs no display and draws no glyph; only Quads does. All lengths are design pixels unless a name says otherwise.
#include "engine/Math.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class FontSet;
class GlyphAtlas;

// Start is the left side, or the right side of a right-to-left text.
enum class TextAlign { Start, Center, End };
enum class TextAnchor { Top, Middle, Bottom };  // Middle centres the capitals, as eyes do

enum class TextFit {
    None,            // spills over the box
    Cut,             // ends in "…" where the box or maxLines ends
    Shrink,          // gets smaller until it fits into the box and maxLines, down to minSize, then "…"
    ShrinkThenWrap,  // one line down to minSize, then up to maxLines lines of that size, then "…"
};

enum class TextDirection {
    LeftToRight,
    RightToLeft,
    DisplayOrder,  // right-to-left, but the letters already stand in the order in which they are seen
};

struct TextStyle {
    float size = 24;
    float minSize = 0;  // how far shrinking may go; 0: to 70 %, never below 20, and 22 for Arabic
    bool bold = false;  // weight 800, otherwise 700
    bool italic = false;
    bool tags = true;   // <b>, <i>, <size=..>, <color=..>; otherwise they are text like any other
    bool tabular = false;  // all digits equally wide, for running numbers
    bool wrap = false;
    int maxLines = 0;       // 0: as many as it takes
    float lineHeight = 0;   // times the size; 0: 1.1, or 1.35 where the script needs the room
    float letterSpacing = 0;
    TextFit fit = TextFit::None;
    TextAlign align = TextAlign::Start;
    TextAnchor anchor = TextAnchor::Top;
    TextDirection direction = TextDirection::LeftToRight;

    // What follows never changes a layout, so it may be animated freely.
    Color color;
    float outline = 0;      // how far it stands out from the letters
    float outlineDrop = 0;  // the outline is drawn once more this much lower
    Color outlineColor{0, 0, 0, 1};
};

// One rectangle to draw. The quads of a text come in drawing order: outlines first, then the letters.
struct GlyphQuad {
    enum class Layer : uint8_t { Outline, Fill };
    Rect place;               // y up, from the lower left corner of the box
    uint16_t x, y, width, height;  // the glyph's pixels in the atlas page, y down
    uint8_t page;
    Layer layer;
    uint32_t letter;          // which visible letter of the text this belongs to, to show a text bit by bit
    Color color;
};

// A text laid out. Keep it as long as the text, its style and its box stay the same.
class TextLayout {
public:
    float Width() const { return width; }    // of the widest line, outline not counted
    float Height() const { return height; }  // all lines
    int Lines() const { return lines; }
    bool IsCut() const { return cut; }       // "…" stands for a part of it
    float Size() const { return size; }      // after shrinking

private:
    friend class Typesetter;
    friend class TextComposer;
    struct Glyph {
        float x, y;  // pen position in the box, y up
        float size;
        uint32_t index;
        uint32_t letter;
        uint32_t color;  // 0xRRGGBBAA of a tag
        uint16_t font;
        bool hasColor;
        bool italic;
    };
    std::vector<Glyph> glyphs;
    float width = 0, height = 0, size = 0;
    int lines = 0;
    bool cut = false;
};

class Typesetter {
public:
    explicit Typesetter(FontSet fonts);
    ~Typesetter();

    // A box side of 0 or less sets no limit. The same text in the same style and box costs only a look-up.
    std::shared_ptr<const TextLayout> LayOut(std::string_view text, const TextStyle& style, Vector2 box);
    // Width and height of the text; a width of 0 or less sets no limit.
    Vector2 Measure(std::string_view text, const TextStyle& style, float maxWidth = 0);

    // The language of the texts ("ja", "zh-HK"): the same Chinese character looks different in each.
    void SetLanguage(const std::string& code);

    // Adds the text's quads to a list. Glyphs are drawn for this many screen pixels per design pixel; they are
    // sharp when the box's lower left corner lies on a whole screen pixel.
    void Quads(const TextLayout& layout, const TextStyle& style, float pixelsPerUnit, std::vector<GlyphQuad>& out);

    // Once a frame, before the first Quads. True when the atlas started over: quads kept from earlier are void.
    bool StartFrame();
    // The pages to upload after the last Quads of a frame.
    GlyphAtlas& Atlas();

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};
