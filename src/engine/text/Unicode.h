#pragma once
// Upper and lower case beyond ASCII, and conversion between UTF-8 and UTF-16. Texts are UTF-8 unless their type says otherwise.
#include <string>
#include <string_view>

namespace Unicode {
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
// "änderung" becomes "Änderung".
std::string UpperFirst(std::string_view text);

// Broken UTF-8 becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
}  // namespace Unicode
