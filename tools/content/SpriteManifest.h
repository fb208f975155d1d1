#pragma once
// What the manifests in content/sprites/ say: the name, size and edges of each sprite, and the layers it is drawn from.
#include "engine/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One picture in a composition: a drawing or photo of our own, an icon of the package, or another sprite.
struct SpriteLayer {
    std::string source;
    std::optional<Vector2> size;  // in design pixels; a height of 0 keeps the shape
    Vector2 at{0, 0};             // its centre, from the centre of the sprite; y up
    float turn = 0;               // degrees, clockwise
    float alpha = 1;
    float hue = 0;  // degrees round the colour wheel
    bool flip = false, gray = false;
    std::optional<Color> tint;                           // multiplies the colours
    std::vector<std::pair<std::string, std::string>> values;  // fill the $names in a drawing

    bool IsPlain() const { return !size && at == Vector2(0, 0) && !turn && alpha == 1 && !hue && !flip && !gray && !tint && values.empty(); }
};

struct SpriteEntry {
    std::string file;  // where it is written
    int line = 0;
    std::string name;
    std::optional<Vector2> size;
    std::optional<Vector4> border, overhang;  // left, top, right, bottom
    float scale = 2;                          // pixels of the picture per design pixel
    std::vector<SpriteLayer> layers;
};

// Throws a SourceError that names the line.
std::vector<SpriteEntry> ReadSpriteManifest(const std::string& file, std::string_view text);

// The code behind it: sprites are made anew when that changes.
extern const char* const SpriteManifestCode;
