#pragma once
// Reads the manifests in content/sprites/: the name, size and edges of each sprite, and the layers from which it is drawn.
#include "engine/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One layer of a sprite: a drawing or photo in content/sprites/, an icon of the emoji package, or another sprite.
struct SpriteLayer {
    std::string source;
    std::optional<Vector2> size;  // in design pixels; a height of 0 keeps the proportions
    Vector2 at{0, 0};             // moves the layer right and up, in design pixels
    float turn = 0;               // degrees clockwise
    float alpha = 1;
    float hue = 0;  // rotates the colours by this many degrees
    bool flip = false, gray = false;
    std::optional<Color> tint;                                // multiplies the colours
    std::vector<std::pair<std::string, std::string>> values;  // replace the $names in a drawing

    bool IsPlain() const { return !size && at == Vector2(0, 0) && !turn && alpha == 1 && !hue && !flip && !gray && !tint && values.empty(); }
};

struct SpriteEntry {
    std::string file;  // the manifest that defines the sprite
    int line = 0;
    std::string name;
    std::optional<Vector2> size;
    std::optional<Vector4> border, overhang;  // left, top, right, bottom
    float scale = 2;                          // pixels per design pixel
    std::vector<SpriteLayer> layers;
};

// Throws a SourceError with the first line of the entry or setting that has the mistake.
std::vector<SpriteEntry> ReadSpriteManifest(const std::string& file, std::string_view text);

// Path of the code that reads manifests: sprites are drawn again when it changes.
extern const char* const SpriteManifestCode;
