#pragma once
// The font files for the game's texts. Their order matters: see FontStack::FontOf(). No font file is opened here.
#include <cstdint>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

struct FontFile {
    std::filesystem::path path;
    int face = 0;      // index in a font collection
    int weight = 0;    // 700 or 800; 0 serves as both
    float scale = 1;   // makes its letters as large as those of the first font
    std::vector<std::pair<char32_t, char32_t>> ranges;  // letters for which FontStack::FontOf() searches the font; empty: all
};

class FontSet {
public:
    FontSet() = default;
    explicit FontSet(std::vector<FontFile> files) : files(std::move(files)) {}

    // Reads a list with one font on each line: its path and then, as needed, "weight=800", "scale=0.92", "face=1" and "range=0E00-0E7F,25CC";
    // "#" starts a comment. A relative path is searched for beside the list and in each folder above it. Missing files are logged and left out.
    static FontSet Read(const std::filesystem::path& list);

    const std::vector<FontFile>& Files() const { return files; }

private:
    std::vector<FontFile> files;
};
