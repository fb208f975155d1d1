#pragma once
// Upper and lower case beyond ASCII, and texts as 16-bit units. Texts are UTF-8 everywhere else.
#include <string>
#include <string_view>

namespace Unicode {
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
// "änderung" becomes "Änderung".
std::string UpperFirst(std::string_view text);

// Broken bytes become U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
}  // namespace Unicode
