#pragma once
// Tags inside a text: <b>, <i>, <size=30>, <size=80%>, <color=#RRGGBB> and their closing tags. Whatever is not one of
// these, whole and in its place, is text.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace RichText {
// How many letters a player sees: a letter with its marks counts once, tags not at all, blanks and line breaks do.
int Count(std::string_view text);
// The first letters with all tags around them whole, for a text that is typed out.
std::string First(std::string_view text, int letters);
// The text without its tags.
std::string Plain(std::string_view text);

// A text in pieces, each a whole tag or one character.
struct Piece {
    std::string_view tag;  // empty for a character
    uint32_t code = 0;
};
std::vector<Piece> Pieces(std::string_view text);

// How the tags around a letter want it.
struct Look {
    bool bold = false, italic = false, hasColor = false;
    bool sizeIsFactor = false;
    float size = 0;      // 0: the text's own
    uint32_t color = 0;  // 0xRRGGBBAA
};

// A text taken apart: one entry of codes, look and letter for each character.
struct Letters {
    std::vector<uint32_t> codes;
    std::vector<uint32_t> look;    // index into looks
    std::vector<uint32_t> letter;  // which visible letter the character belongs to
    std::vector<Look> looks;
};
// Broken UTF-8 becomes U+FFFD, control characters but the line break are left out.
void Read(std::string_view text, bool tags, Letters& out);
}  // namespace RichText
