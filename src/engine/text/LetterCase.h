#pragma once
// Lower and upper case of ASCII letters, for texts that players don't see. For all letters, see Unicode.h.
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
