#include "engine/assets/SpriteSheet.h"

#include "engine/assets/ContentIndex.h"

#include <zstd.h>

#include <charconv>

namespace {
constexpr double Largest = 2040, LongestFile = 1 << 30;  // in pixels and bytes; some graphics chips take no textures above 2048 pixels

// Reads numbers that are separated by spaces. Returns false unless the text has exactly as many as `numbers`.
bool ReadNumbers(std::string_view text, std::span<double> numbers) {
    const char *at = text.data(), *end = at + text.size();
    for (double& number : numbers) {
        while (at != end && *at == ' ') ++at;
        auto [stop, error] = std::from_chars(at, end, number);
        if (error != std::errc()) return false;
        at = stop;
    }
    return at == end;
}

// Where a sprite is cut along one axis: `at` on the widget, in design pixels from its left or top, and `uv` on the picture, from 0 to 1.
struct Cuts {
    int count = 2;
    float at[4], uv[4];
};

// `length` is that of the widget, `size` that of the sprite. `scale` multiplies the sprite's edges and overhang on the widget.
Cuts Cut(float length, float size, float nearBorder, float farBorder, float nearOver, float farOver, float scale) {
    float whole = size + nearOver + farOver;
    auto uv = [&](float place) { return place / whole; };
    float start = -nearOver * scale, end = length + farOver * scale;
    if (nearBorder + farBorder <= 0) return {2, {start, end}, {0, 1}};
    return {4, {start, nearBorder * scale, length - farBorder * scale, end}, {0, uv(nearOver + nearBorder), uv(nearOver + size - farBorder), 1}};
}
}  // namespace

bool SpriteSheet::Load(const std::string& folder) {
    ContentIndex index;
    if (!index.Load(folder)) return false;
    sprites_.clear();
    pictures_.clear();
    files_.clear();
    byName_.clear();
    std::unordered_map<std::string_view, int> fileOf;
    std::map<std::pair<int, long>, int> pictureAt;
    int unreadable = 0;
    for (const ContentIndex::Entry& entry : index.List("Texture")) {
        double n[16];
        if (!ReadNumbers(entry.info, n) || !(n[0] >= 0 && n[1] >= 1 && n[0] + n[1] <= LongestFile && n[2] >= 1 && n[2] <= Largest && n[3] >= 1 && n[3] <= Largest)) {
            ++unreadable;
            continue;
        }
        auto [file, isNewFile] = fileOf.emplace(entry.file, int(files_.size()));
        if (isNewFile) files_.push_back(index.Path(entry).string());
        auto [picture, isNew] = pictureAt.emplace(std::pair(file->second, long(n[0])), int(pictures_.size()));
        if (isNew) pictures_.push_back({file->second, long(n[0]), long(n[1]), int(n[2]), int(n[3])});
        sprites_.push_back({.name = std::string(entry.name),
                            .picture = picture->second,
                            .size = entry.size,
                            .border = Vector4(n[4], n[5], n[6], n[7]),
                            .overhang = Vector4(n[8], n[9], n[10], n[11]),
                            .solid = Vector4(n[12], n[13], n[14], n[15])});
    }
    if (unreadable > 0) Log::Error("{} sprites of the content index have the form of another version: build the content again", unreadable);
    if (sprites_.empty()) {
        Log::Error("the content index has no sprites");
        return false;
    }
    for (int i = 0; i < int(sprites_.size()); ++i) byName_[sprites_[i].name] = i;
    return true;
}

const Sprite* SpriteSheet::Find(std::string_view name) const {
    auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : &sprites_[found->second];
}

std::unique_ptr<unsigned char[]> SpriteSheet::Pixels(int picture) const {
    if (picture < 0 || picture >= int(pictures_.size())) return nullptr;
    const SpritePicture& p = pictures_[picture];
    const std::string& path = files_[p.file];
    size_t packed = size_t(p.packed), bytes = size_t(p.width) * p.height * 4;
    // These buffers aren't cleared, because reading and unpacking fill them.
    std::unique_ptr<unsigned char[]> read(new unsigned char[packed]), pixels(new unsigned char[bytes]);
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file || std::fseek(file.get(), p.start, SEEK_SET) != 0 || std::fread(read.get(), 1, packed, file.get()) != packed ||
        ZSTD_decompress(pixels.get(), bytes, read.get(), packed) != bytes) {
        Log::Error("{} is missing or damaged", path);
        return nullptr;
    }
    return pixels;
}

int SpriteSheet::Slice(const Sprite& sprite, Vector2 size, SpritePiece (&pieces)[9]) {
    const Vector4 &border = sprite.border, &over = sprite.overhang;
    size = glm::max(size, Vector2(0, 0));
    Vector2 edges(border.x + border.z, border.y + border.w);
    Vector2 scale = size / sprite.size;
    if (edges.x > 0 && edges.y > 0) {
        float fit = std::min({1.0f, size.x / edges.x, size.y / edges.y});
        scale = {fit, fit};
    } else if (edges.x > 0) {
        scale.x = std::min(scale.y, size.x / edges.x);
    } else if (edges.y > 0) {
        scale.y = std::min(scale.x, size.y / edges.y);
    }
    Cuts x = Cut(size.x, sprite.size.x, border.x, border.z, over.x, over.z, scale.x);
    Cuts y = Cut(size.y, sprite.size.y, border.y, border.w, over.y, over.w, scale.y);
    int count = 0;
    for (int row = 0; row + 1 < y.count; ++row)
        for (int column = 0; column + 1 < x.count; ++column) {
            float width = x.at[column + 1] - x.at[column], height = y.at[row + 1] - y.at[row];
            if (width <= 0 || height <= 0) continue;
            pieces[count++] = {{x.at[column], size.y - y.at[row + 1], width, height},
                               {x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]}};
        }
    return count;
}
