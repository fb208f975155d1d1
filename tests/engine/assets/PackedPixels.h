#pragma once
// Packs pixels in the content build's format, for tests with sprites of their own.
#include <zstd.h>

#include <string>
#include <string_view>

inline std::string Packed(std::string_view pixels) {
    std::string packed(ZSTD_compressBound(pixels.size()), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), 1));
    return packed;
}
