#pragma once
// The font files that a game's texts are set in, in the order in which they are asked for a letter. Nothing is opened
// here: a file that no text needs costs nothing.
#include <cstdint>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

struct FontFile {
    std::filesystem::path path;
    int face = 0;      // in a collection
    int weight = 0;    // 700 or 800; 0 serves both
    float scale = 1;   // makes its letters as large as those of the first font
    std::vector<std::pair<char32_t, char32_t>> ranges;  // letters it is asked for; none: all
};

class FontSet {
public:
    FontSet() = default;
    explicit FontSet(std::vector<FontFile> files) : files(std::move(files)) {}

    // Reads a list: one font a line, its path and then, as needed, "weight=800", "scale=0.92", "face=1" and
    // "range=0E00-0E7F,25CC"; "#" starts a comment. A relative path is looked for beside the list and in each folder
    // above it. Files that are missing are reported and left out.
    static FontSet Read(const std::filesystem::path& list);

    const std::vector<FontFile>& Files() const { return files; }

private:
    std::vector<FontFile> files;
};
