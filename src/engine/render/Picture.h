#pragma once
// Pixels in memory that the renderer can show: sprite pages, glyph pages, photographs of the screen. Whoever owns
// a picture may draw into it at any time; the renderer uploads what has changed before it next uses it.
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Picture {
public:
    static constexpr int FramesKept = 600;  // what no frame has shown for so long gives its room back

    enum class Format : uint8_t {
        Color,     // 4 bytes a pixel: red, green, blue, alpha; colours are not multiplied by alpha
        Coverage,  // 1 byte a pixel: how much of it a glyph covers
    };

    Picture() = default;
    Picture(int width, int height, Format format = Format::Color);
    // Shows the coverage that somebody else keeps.
    Picture(int width, int height, const uint8_t* pixels);
    // Keeps no pixels: it is put together from pieces, which the renderer asks for when it needs them. Their places and
    // sizes are multiples of PieceGrid, so that each has smaller copies of its own. Colours are multiplied by alpha.
    static constexpr int PieceGrid = 8;
    struct Piece {
        int x = 0, y = 0, width = 0, height = 0;
        std::vector<uint8_t> pixels;
    };
    using Source = std::function<Piece(int)>;
    Picture(int width, int height, Source source);
    void AddPiece() { ++pieces_; }
    Picture(Picture&&) noexcept;
    Picture& operator=(Picture&&) noexcept;
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    Format Kind() const { return format_; }
    int BytesPerPixel() const { return format_ == Format::Color ? 4 : 1; }

    // Rows from top to bottom, without gaps. After writing through Pixels, call Changed.
    const uint8_t* Pixels() const { return kept_ ? kept_ : pixels_.data(); }
    uint8_t* Pixels() { return pixels_.data(); }
    void Changed(int x, int y, int width, int height);
    void Changed() { Changed(0, 0, width_, height_); }

    // Copies a block in; what lies outside is left out. `stride` counts bytes from row to row, 0: no gaps.
    void Put(int x, int y, int width, int height, const uint8_t* pixels, int stride = 0);
    // Keeps what still fits; new room is empty. Texture coordinates change with the size.
    void Resize(int width, int height);

    // How it is sampled. Set before first use.
    bool repeat = false;  // coordinates beyond 0..1 start again
    bool mips = false;    // smaller copies, for what is drawn much smaller than it is
    bool premultiplied = false;  // its colours are already multiplied by alpha, as those of sprites

private:
    friend class Renderer;
    int width_ = 0, height_ = 0;
    Format format_ = Format::Color;
    std::vector<uint8_t> pixels_;
    const uint8_t* kept_ = nullptr;  // by somebody else
    Source source_;
    int pieces_ = 0;
    uint64_t id_ = 0;
    mutable int changed_[4] = {0, 0, 0, 0};  // left, top, right, bottom of what the renderer has not seen yet
};

// From the bytes of a PNG file; none when they are no whole picture.
std::shared_ptr<Picture> ReadPng(std::string_view bytes);
// Writes a PNG file; false with a reason when it cannot.
bool SavePng(Picture picture, const std::string& path, std::string& error);
