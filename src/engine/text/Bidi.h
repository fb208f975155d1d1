#pragma once
// The order in which mixed left-to-right and right-to-left text is displayed.
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Bidi {
// The embedding level of each character: odd ones run from right to left. In right-to-left text, each number with its signs and its unit
// ("12.4K", "×2", "+20%") stays one left-to-right piece.
void Levels(std::span<const uint32_t> text, bool rightToLeft, std::vector<uint8_t>& levels);

// For a text whose characters are in display order: gives their indices in reading order, and the levels that lead back to the display order.
void FromDisplayOrder(std::span<const uint32_t> text, std::vector<uint32_t>& places, std::vector<uint8_t>& levels);

// The characters' indices from left to right, by rule L2 of the bidirectional algorithm.
void Reorder(std::span<const uint8_t> levels, std::vector<uint32_t>& places);

// Converts right-to-left text into display order, with joined letters. Tags stay readable. Except inside a number, they change sides: the
// closing tag is before its letters, the opening one after them.
std::string ToDisplayOrder(std::string_view text);
}  // namespace Bidi
