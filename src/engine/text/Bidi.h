#pragma once
// The order in which mixed left-to-right and right-to-left text is displayed.
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Bidi {
// Gives each character's embedding level; odd levels run from right to left. In right-to-left text, a number stays one left-to-right piece
// with the signs and Latin letters directly beside it ("12.4K", "×2", "+20%"), but without the punctuation around it.
void Levels(std::span<const uint32_t> text, bool rightToLeft, std::vector<uint8_t>& levels);

// For a right-to-left text whose characters are in display order: gives their indices in reading order, and the embedding levels from which
// Reorder() restores the display order.
void FromDisplayOrder(std::span<const uint32_t> text, std::vector<uint32_t>& places, std::vector<uint8_t>& levels);

// For one line: the indices of its characters or runs from left to right, by rule L2 of the bidirectional algorithm.
void Reorder(std::span<const uint8_t> levels, std::vector<uint32_t>& places);

// Converts right-to-left text into display order, with joined letters. Tags stay readable, but the closing tag is then before its letters
// and the opening one after them, except inside numbers and left-to-right words.
std::string ToDisplayOrder(std::string_view text);
}  // namespace Bidi
