#pragma once
// What ships beside the program, by kind and name: ("UI", "MainPanel"), ("Localization", "en"). The player's folder goes
// before the shipped one. A missing thing is logged once and never fatal.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Assets {
// The folder that the content build wrote, and the player's own (may be empty).
void SetFolders(std::string content, std::string player);
const std::string& ContentFolder();

bool Exists(std::string_view kind, std::string_view name);
// The whole file, or nothing and a log line.
std::optional<std::string> Read(std::string_view kind, std::string_view name);
// The shipped one, whatever the player's folder holds.
std::optional<std::string> ReadShipped(std::string_view kind, std::string_view name);
// Its path for whoever reads by himself; empty, and a log line, when there is none.
std::string PathOf(std::string_view kind, std::string_view name);
std::vector<std::string> Names(std::string_view kind);
// Seconds of a sound or music; 0 when it is missing. Needs no sound card.
float SoundLength(std::string_view name);
}  // namespace Assets
