#pragma once
// Codes and names that services know in small letters. Only A to Z change.
#include <cctype>
#include <cstdint>
#include <string>

inline std::string LowerCase(std::string text) {
    for (char& c : text) c = char(std::tolower(uint8_t(c)));
    return text;
}
