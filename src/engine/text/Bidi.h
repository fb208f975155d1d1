#pragma once
// The order in which mixed left-to-right and right-to-left text is seen.
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Bidi {
// The embedding level of each character: odd ones run from right to left. In a right-to-left text, each number with
// its signs and its unit ("12.4K", "×2", "+20%") stays one left-to-right piece.
void Levels(std::span<const uint32_t> text, bool rightToLeft, std::vector<uint8_t>& levels);

// For a text whose characters stand in the order in which they are seen: the places of its characters in reading
// order, and the levels that lead back to the order given.
void FromDisplayOrder(std::span<const uint32_t> text, std::vector<uint32_t>& places, std::vector<uint8_t>& levels);

// The places of the characters from left to right, as rule L2 of the bidirectional algorithm orders them.
void Reorder(std::span<const uint8_t> levels, std::vector<uint32_t>& places);

// A right-to-left text the other way round: its letters joined and in the order in which they are seen. Each tag stays
// readable, but stands on the other side: the closing one before its letters, the opening one behind them.
std::string ToDisplayOrder(std::string_view text);
}  // namespace Bidi
