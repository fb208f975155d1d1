#pragma once
// Checks the first and last page of sound files before a decoder reads them, because a file may be damaged or come from a download.
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Length in seconds. Nothing when the file isn't Ogg Vorbis, has an unusual format, or is empty or longer than 15 minutes.
std::optional<float> LengthOfOgg(std::span<const std::uint8_t> file);
// Empty when the file can't be read.
std::vector<std::uint8_t> ReadBytes(const std::string& path);
