#pragma once
// Where the game keeps what belongs to the player, by the XDG directories. Each folder exists once it was asked for.
#include <filesystem>

namespace Folders {
std::filesystem::path Data();   // saved games and settings: ~/.local/share/tidemill
std::filesystem::path Cache();  // what can be made or fetched again: ~/.cache/tidemill
std::filesystem::path State();  // logs: ~/.local/state/tidemill

// From now on all three lie below this folder, so that a test or a tool leaves the player's own alone. Empty: as before.
void UseRoot(const std::filesystem::path& root);
}  // namespace Folders
