#pragma once
// The folders for the player's files, as the XDG directories define them. A missing folder is created when it is requested.
#include <filesystem>

namespace Folders {
std::filesystem::path Data();   // for files such as saved games and downloads: ~/.local/share/tidemill
std::filesystem::path Cache();  // for files that can be created again: ~/.cache/tidemill
std::filesystem::path State();  // logs and the window's size: ~/.local/state/tidemill

// Puts all three folders below `root` from now on, so that a test or a tool doesn't touch the player's files. An empty path restores the
// usual folders.
void UseRoot(const std::filesystem::path& root);
}  // namespace Folders
