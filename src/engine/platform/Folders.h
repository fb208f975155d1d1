#pragma once
// The folders for the player's files, as the XDG directories define them. Each function creates its folder when it is missing.
#include <filesystem>

namespace Folders {
std::filesystem::path Data();   // saved games and settings: ~/.local/share/tidemill
std::filesystem::path Cache();  // what can be made or downloaded again: ~/.cache/tidemill
std::filesystem::path State();  // logs: ~/.local/state/tidemill

// Puts all three below this folder from now on, so that a test or a tool doesn't touch the player's files. An empty path restores the usual folders.
void UseRoot(const std::filesystem::path& root);
}  // namespace Folders
