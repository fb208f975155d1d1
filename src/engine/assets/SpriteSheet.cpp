#include "engine/assets/SpriteSheet.h"

#include "engine/assets/ContentIndex.h"

#include <charconv>

namespace {
constexpr float LargestPage = 8192;  // pixels; no graphics chip is sure to take more

// Numbers separated by spaces; false when there are fewer or others than asked for.
bool ReadNumbers(std::string_view text, std::span<float> numbers) {
    const char *at = text.data(), *end = at + text.size();
    for (float& number : numbers) {
        while (at != end && *at == ' ') ++at;
        auto [stop, error] = std::from_chars(at, end, number);
        if (error != std::errc()) return false;
        at = stop;
    }
    return at == end;
}

// Places along one axis where a sprite is cut: on the widget, counted from its left or top, and on the page.
struct Cuts {
    int count = 2;
    float at[4], uv[4];
};

// `size` is the sprite's own length, `scale` how much its edges are enlarged on the widget.
Cuts Cut(float length, float size, float nearBorder, float farBorder, float nearOver, float farOver, float scale, float uvStart, float uvLength) {
    float whole = size + nearOver + farOver;
    auto uv = [&](float place) { return uvStart + uvLength * place / whole; };
    float start = -nearOver * scale, end = length + farOver * scale;
    if (nearBorder + farBorder <= 0) return {2, {start, end}, {uvStart, uvStart + uvLength}};
    return {4, {start, nearBorder * scale, length - farBorder * scale, end}, {uvStart, uv(nearOver + nearBorder), uv(nearOver + size - farBorder), uvStart + uvLength}};
}
}  // namespace

bool SpriteSheet::Load(const std::string& folder) {
    ContentIndex index;
    return index.Load(folder) && Load(index);
}

bool SpriteSheet::Load(const ContentIndex& index) {
    sprites_.clear();
    pages_.clear();
    byName_.clear();
    std::unordered_map<std::string_view, int> pageOf;
    int unreadable = 0;
    for (const ContentIndex::Entry& entry : index.List("Texture")) {
        float n[18];
        if (!ReadNumbers(entry.info, n) || !(n[0] >= 1 && n[0] <= LargestPage && n[1] >= 1 && n[1] <= LargestPage)) {
            ++unreadable;
            continue;
        }
        auto [page, isNew] = pageOf.emplace(entry.file, int(pages_.size()));
        if (isNew) pages_.push_back({index.Path(entry).string(), int(n[0]), int(n[1])});
        sprites_.push_back({.name = std::string(entry.name),
                            .page = page->second,
                            .uv = {n[2] / n[0], n[3] / n[1], n[4] / n[0], n[5] / n[1]},
                            .size = entry.size,
                            .border = {n[6], n[7], n[8], n[9]},
                            .overhang = {n[10], n[11], n[12], n[13]},
                            .solid = {n[14], n[15], n[16], n[17]}});
    }
    if (unreadable > 0) Log::Error("{} sprites of the content index are of another version: build the content anew", unreadable);
    if (sprites_.empty()) {
        Log::Error("the content holds no sprites");
        return false;
    }
    for (int i = 0; i < int(sprites_.size()); ++i) byName_[sprites_[i].name] = i;
    return true;
}

const Sprite* SpriteSheet::Find(std::string_view name) const {
    auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : &sprites_[found->second];
}

std::unique_ptr<unsigned char[]> SpriteSheet::Pixels(int page) const {
    if (page < 0 || page >= int(pages_.size())) return nullptr;
    const SpritePage& p = pages_[page];
    size_t bytes = size_t(p.width) * p.height * 4;
    std::unique_ptr<unsigned char[]> pixels(new unsigned char[bytes]);  // not cleared: the file fills it
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(p.file.c_str(), "rb"), std::fclose);
    if (!file || std::fread(pixels.get(), 1, bytes, file.get()) != bytes) {
        Log::Error("{} is missing or too short", p.file);
        return nullptr;
    }
    return pixels;
}

int SpriteSheet::Slice(const Sprite& sprite, Vector2 size, SpritePiece (&pieces)[9]) {
    const Vector4 &border = sprite.border, &over = sprite.overhang;
    const Rect& uv = sprite.uv;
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
    Cuts x = Cut(size.x, sprite.size.x, border.x, border.z, over.x, over.z, scale.x, uv.x, uv.width);
    Cuts y = Cut(size.y, sprite.size.y, border.y, border.w, over.y, over.w, scale.y, uv.y, uv.height);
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
