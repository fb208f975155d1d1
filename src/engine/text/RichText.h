#pragma once
// Tags in a text: <b>, <i>, <size=30>, <size=80%>, <color=#RRGGBB> and their closing tags. Anything that isn't a complete tag in a valid
// place is text.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace RichText {
// Number of letters that a player sees: a letter with its marks counts once; blanks and line breaks count, tags don't.
int Count(std::string_view text);
// The first letters with complete tags around them, for a text that is typed out.
std::string First(std::string_view text, int letters);
// The text without its tags.
std::string Plain(std::string_view text);

// A whole tag, or one character, of a text.
struct Piece {
    std::string_view tag;  // empty for a character
    uint32_t code = 0;
};
std::vector<Piece> Pieces(std::string_view text);

// How the tags around a letter change it.
struct Look {
    bool bold = false, italic = false, hasColor = false;
    bool sizeIsFactor = false;
    float size = 0;      // 0: the text's own
    uint32_t color = 0;  // 0xRRGGBBAA
};

// A text with one entry in `codes`, `look` and `letter` for each character.
struct Letters {
    std::vector<uint32_t> codes;
    std::vector<uint32_t> look;    // index into looks
    std::vector<uint32_t> letter;  // index of the visible letter that the character belongs to
    std::vector<Look> looks;
};
// Broken UTF-8 becomes U+FFFD, and a tab becomes a blank. Control characters are left out, except line breaks.
void Read(std::string_view text, bool tags, Letters& out);
}  // namespace RichText
