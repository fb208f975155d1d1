#include "engine/text/Unicode.h"

#include <glib.h>

namespace {
std::string Take(char* text) {
    std::string result = text ? text : "";
    g_free(text);
    return result;
}
std::string Valid(std::string_view text) { return Take(g_utf8_make_valid(text.data(), gssize(text.size()))); }
}  // namespace

std::string Unicode::ToLower(std::string_view text) { return Take(g_utf8_strdown(Valid(text).c_str(), -1)); }
std::string Unicode::ToUpper(std::string_view text) { return Take(g_utf8_strup(Valid(text).c_str(), -1)); }

std::string Unicode::UpperFirst(std::string_view text) {
    std::string valid = Valid(text);
    if (valid.empty()) return valid;
    char first[6];
    int length = g_unichar_to_utf8(g_unichar_toupper(g_utf8_get_char(valid.c_str())), first);
    return std::string(first, size_t(length)) + g_utf8_next_char(valid.c_str());
}

std::u16string Unicode::ToUtf16(std::string_view text) {
    std::string valid = Valid(text);
    glong length = 0;
    gunichar2* units = g_utf8_to_utf16(valid.data(), glong(valid.size()), nullptr, &length, nullptr);
    std::u16string result(units, units + length);
    g_free(units);
    return result;
}

std::string Unicode::FromUtf16(std::u16string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        gunichar letter = text[i];
        bool pair = letter >= 0xD800 && letter < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
        if (pair) letter = 0x10000 + ((letter - 0xD800) << 10) + (text[++i] - 0xDC00u);
        if (letter >= 0xD800 && letter < 0xE000) letter = 0xFFFD;
        char bytes[6];
        result.append(bytes, size_t(g_unichar_to_utf8(letter, bytes)));
    }
    return result;
}
