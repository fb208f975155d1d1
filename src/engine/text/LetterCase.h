#pragma once
// For codes and names that other programs write in lower or upper case. Only A to Z change.
#include <cctype>
#include <cstdint>
#include <string>

inline std::string LowerCase(std::string text) {
    for (char& c : text) c = char(std::tolower(uint8_t(c)));
    return text;
}
inline std::string UpperCase(std::string text) {
    for (char& c : text) c = char(std::toupper(uint8_t(c)));
    return text;
}
