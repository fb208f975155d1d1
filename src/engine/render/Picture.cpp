#include "engine/render/Picture.h"

#include <png.h>

#include <atomic>

static uint64_t NextId() {
    static std::atomic<uint64_t> last{0};
    return ++last;
}

Picture::Picture(int width, int height, Format format)
    : width_(std::max(0, width)), height_(std::max(0, height)), format_(format), pixels_(size_t(width_) * height_ * BytesPerPixel()), id_(NextId()) {
    Changed();
}
Picture::Picture(int width, int height, const uint8_t* pixels) : width_(width), height_(height), format_(Format::Coverage), borrowedPixels_(pixels), id_(NextId()) {}
Picture::Picture(int width, int height, Source source) : mips(true), premultiplied(true), width_(width), height_(height), source_(std::move(source)), id_(NextId()) {}
Picture::Picture(Picture&& other) noexcept { *this = std::move(other); }
Picture& Picture::operator=(Picture&& other) noexcept {
    if (this == &other) return *this;
    width_ = std::exchange(other.width_, 0);
    height_ = std::exchange(other.height_, 0);
    format_ = other.format_;
    pixels_ = std::move(other.pixels_);
    other.pixels_.clear();
    borrowedPixels_ = std::exchange(other.borrowedPixels_, nullptr);
    source_ = std::exchange(other.source_, nullptr);
    pieces_ = std::exchange(other.pieces_, 0);
    id_ = std::exchange(other.id_, 0);
    std::copy(other.changed_, other.changed_ + 4, changed_);
    repeat = other.repeat;
    mips = other.mips;
    premultiplied = other.premultiplied;
    return *this;
}

void Picture::Changed(int x, int y, int width, int height) {
    int area[4] = {std::max(0, x), std::max(0, y), std::min(width_, x + width), std::min(height_, y + height)};
    if (area[0] >= area[2] || area[1] >= area[3]) return;
    bool none = changed_[0] >= changed_[2];
    for (int i = 0; i < 4; ++i) changed_[i] = none ? area[i] : i < 2 ? std::min(changed_[i], area[i]) : std::max(changed_[i], area[i]);
}

void Picture::Put(int x, int y, int width, int height, const uint8_t* pixels, int stride) {
    int size = BytesPerPixel();
    if (!stride) stride = width * size;
    int left = std::max(0, x), right = std::min(width_, x + width);
    if (left >= right) return;
    for (int row = std::max(0, y); row < std::min(height_, y + height); ++row)
        std::memcpy(&pixels_[(size_t(row) * width_ + left) * size], pixels + size_t(row - y) * stride + size_t(left - x) * size, size_t(right - left) * size);
    Changed(x, y, width, height);
}

void Picture::Resize(int width, int height) {
    Picture larger(width, height, format_);
    larger.repeat = repeat;
    larger.mips = mips;
    larger.premultiplied = premultiplied;
    if (!pixels_.empty()) larger.Put(0, 0, width_, height_, pixels_.data());
    *this = std::move(larger);
}

std::shared_ptr<Picture> ReadPng(std::string_view bytes) {
    constexpr png_uint_32 Largest = 8192;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    bool isPicture = png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()) && image.width <= Largest && image.height <= Largest;
    image.format = PNG_FORMAT_RGBA;
    auto picture = isPicture ? std::make_shared<Picture>(int(image.width), int(image.height)) : nullptr;
    if (picture && !png_image_finish_read(&image, nullptr, picture->Pixels(), 0, nullptr)) picture = nullptr;
    png_image_free(&image);
    return picture;
}

bool SavePng(Picture picture, const std::string& path, std::string& error) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.Width());
    image.height = png_uint_32(picture.Height());
    image.format = picture.Kind() == Picture::Format::Color ? PNG_FORMAT_RGBA : PNG_FORMAT_GRAY;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (picture.premultiplied && picture.Kind() == Picture::Format::Color) {
        uint8_t* end = picture.Pixels() + size_t(picture.Width()) * picture.Height() * 4;
        for (uint8_t* pixel = picture.Pixels(); pixel != end; pixel += 4)
            if (int alpha = pixel[3]; alpha != 0 && alpha != 255)
                for (int k = 0; k < 3; ++k) pixel[k] = uint8_t(std::min(255, (pixel[k] * 255 + alpha / 2) / alpha));
    }
    if (png_image_write_to_file(&image, path.c_str(), 0, std::as_const(picture).Pixels(), 0, nullptr)) return true;
    error = path + ": " + image.message;
    return false;
}
