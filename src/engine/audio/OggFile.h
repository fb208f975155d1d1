#pragma once
// Sound files come from disks and downloads: what their first and last page say is checked here, before
// a decoder sees them.
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Seconds; none when this is no Ogg Vorbis, or so large or strange that it must not be decoded whole.
std::optional<float> LengthOfOgg(std::span<const std::uint8_t> file);
// Empty when it cannot be read.
std::vector<std::uint8_t> ReadBytes(const std::string& path);
