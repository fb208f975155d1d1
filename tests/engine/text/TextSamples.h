#pragma once
// The game's fonts for tests, and a sheet to draw texts on.
#include "engine/text/FontSet.h"
#include "engine/text/TextLayout.h"

#include <string>
#include <vector>

namespace TextSamples {
// The game's font list. Without the npm packages, it contains only Debian's fonts.
const FontSet& Fonts();
bool HasGameFonts();

// Draws texts as the renderer does, but in plain memory.
class Sheet {
public:
    Sheet(int width, int height, float pixelsPerUnit, Color paper);
    // Positions are design pixels from the upper left corner; y points down.
    void Fill(Rect place, float corner, Color color);
    void Text(Typesetter& typesetter, const std::string& text, const TextStyle& style, Rect place);
    Color At(float x, float y) const;
    void Save(const std::string& path) const;

private:
    void Blend(int x, int y, Color color, float coverage);
    float scale;
    int width, height;
    std::vector<Color> pixels;
};
}  // namespace TextSamples
