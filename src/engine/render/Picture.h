#pragma once
// A picture that the renderer can show, such as a page of sprites or glyphs. After its owner has changed it, the renderer uploads the
// changes before it next uses the picture.
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Picture {
public:
    static constexpr int FramesKept = 600;  // frames after which an unused texture may be deleted

    enum class Format : uint8_t {
        Color,     // 4 bytes a pixel: red, green, blue, alpha; see `premultiplied`
        Coverage,  // 1 byte a pixel: how much of it a glyph covers
    };

    Picture() = default;
    Picture(int width, int height, Format format = Format::Color);
    // Uses pixels of the Coverage format that other code owns. They must exist as long as this picture.
    Picture(int width, int height, const uint8_t* pixels);
    // A picture with a Source has no pixels of its own: the renderer requests them piece by piece. A piece's position and size are
    // multiples of PieceGrid, so that its smaller copies fill whole pixels. Its colours are already multiplied by alpha.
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
    const uint8_t* Pixels() const { return borrowedPixels_ ? borrowedPixels_ : pixels_.data(); }
    uint8_t* Pixels() { return pixels_.data(); }
    void Changed(int x, int y, int width, int height);
    void Changed() { Changed(0, 0, width_, height_); }

    // Copies a block of pixels and leaves out what is outside the picture. `stride` is the number of bytes from row to row; 0: no gaps.
    void Put(int x, int y, int width, int height, const uint8_t* pixels, int stride = 0);
    // Keeps the pixels that still fit; new ones are 0. Texture coordinates change with the size.
    void Resize(int width, int height);

    // Set these before the picture is first drawn.
    bool repeat = false;         // repeats the picture at texture coordinates outside 0 to 1
    bool mips = false;           // has smaller copies, which are used when it is drawn smaller
    bool premultiplied = false;  // its colours are already multiplied by alpha, like those of sprites

private:
    friend class Renderer;
    int width_ = 0, height_ = 0;
    Format format_ = Format::Color;
    std::vector<uint8_t> pixels_;
    const uint8_t* borrowedPixels_ = nullptr;  // pixels that other code owns
    Source source_;
    int pieces_ = 0;
    uint64_t id_ = 0;
    mutable int changed_[4] = {0, 0, 0, 0};  // left, top, right and bottom of the changes since the last upload
};

// Reads a PNG file's bytes. Null when they aren't a complete picture, or when it is wider or higher than 8192 pixels.
std::shared_ptr<Picture> ReadPng(std::string_view bytes);
// False when the file can't be written; `error` then says why.
bool SavePng(Picture picture, const std::string& path, std::string& error);
