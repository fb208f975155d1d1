#pragma once
// Sound files come from disks and downloads, so their first and last page are checked here before a decoder reads them.
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Length in seconds. Nothing when it isn't Ogg Vorbis, or is too large or unusual to be decoded as a whole.
std::optional<float> LengthOfOgg(std::span<const std::uint8_t> file);
// Empty when the file can't be read.
std::vector<std::uint8_t> ReadBytes(const std::string& path);
