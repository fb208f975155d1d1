#pragma once
// Pixels in memory that the renderer can show: sprite pages, glyph pages, photographs of the screen. The owner may draw into a picture at
// any time; the renderer uploads the changes before it next uses the picture.
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Picture {
public:
    static constexpr int FramesKept = 600;  // the least number of frames for which an unused texture is kept

    enum class Format : uint8_t {
        Color,     // 4 bytes a pixel: red, green, blue, alpha; see `premultiplied`
        Coverage,  // 1 byte a pixel: how much of it a glyph covers
    };

    Picture() = default;
    Picture(int width, int height, Format format = Format::Color);
    // Shows coverage that other code owns. The pixels must exist as long as this picture.
    Picture(int width, int height, const uint8_t* pixels);
    // Has no pixels of its own: the renderer requests them from the source in pieces. A piece's position and size are multiples of
    // PieceGrid, so that it can have smaller copies of its own. Its colours are multiplied by alpha.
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

    // Rows from top to bottom, without gaps. Call Changed() after writing through Pixels().
    const uint8_t* Pixels() const { return kept_ ? kept_ : pixels_.data(); }
    uint8_t* Pixels() { return pixels_.data(); }
    void Changed(int x, int y, int width, int height);
    void Changed() { Changed(0, 0, width_, height_); }

    // Copies a block of pixels and leaves out what is outside the picture. `stride` is the number of bytes from row to row; 0: no gaps.
    void Put(int x, int y, int width, int height, const uint8_t* pixels, int stride = 0);
    // Keeps the pixels that still fit; new ones are 0. Texture coordinates change with the size.
    void Resize(int width, int height);

    // How the texture is read. Set these before the first use.
    bool repeat = false;  // coordinates beyond 0 to 1 start again
    bool mips = false;    // has smaller copies, for when it is drawn much smaller than it is
    bool premultiplied = false;  // its colours are already multiplied by alpha, like those of sprites

private:
    friend class Renderer;
    int width_ = 0, height_ = 0;
    Format format_ = Format::Color;
    std::vector<uint8_t> pixels_;
    const uint8_t* kept_ = nullptr;  // pixels that other code owns
    Source source_;
    int pieces_ = 0;
    uint64_t id_ = 0;
    mutable int changed_[4] = {0, 0, 0, 0};  // left, top, right and bottom of what the renderer hasn't uploaded yet
};

// Reads a PNG file's bytes; null when they aren't a whole picture, or one of more than 8192 pixels in a row or column.
std::shared_ptr<Picture> ReadPng(std::string_view bytes);
// False when the file can't be written; `error` then says why.
bool SavePng(Picture picture, const std::string& path, std::string& error);
