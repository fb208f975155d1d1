#pragma once
// What the content build has made: which file holds the asset of a kind and name, how large a picture is and how
// long a sound or clip lasts. A run without a display or a sound card knows as much as one with both.
#include "engine/Math.h"

#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class ContentIndex {
public:
    struct Entry {
        std::string_view kind;  // the resource folder: "UI", "Texture", "Audio", "Localization", "Model" ...
        std::string_view name;  // "MainPanel", "Map/map_1"
        std::string_view file;  // relative to the content folder; Path() makes it whole
        Vector2 size{0, 0};     // pictures, in design pixels
        float seconds = 0;      // sounds and clips
        std::string_view info;  // whatever else the kind needs, on one line, in its own words
    };

    // Reads `folder`/index. False, with a log line, when there is none, or only a part of it; then it holds texts at most.
    bool Load(const std::filesystem::path& folder);

    // Nothing when there is no such asset. A name that would leave the content folder is logged.
    const Entry* Find(std::string_view kind, std::string_view name) const;
    bool Exists(std::string_view kind, std::string_view name) const { return Find(kind, name) != nullptr; }
    // All of one kind, sorted by name.
    std::span<const Entry> List(std::string_view kind) const;
    std::filesystem::path Path(const Entry& entry) const { return folder / entry.file; }

    // False for "", "/x", "../x", "a/../../x" and the like: nothing that is looked up by name may leave its folder.
    static bool IsInside(std::string_view name);

private:
    std::filesystem::path folder;
    std::string text;  // the entries point into it
    std::vector<Entry> entries;

public:
    ContentIndex() = default;
    ContentIndex(const ContentIndex&) = delete;
    ContentIndex& operator=(const ContentIndex&) = delete;
};
