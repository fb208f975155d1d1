#pragma once
// When the game dies of a fault, a log in the player's folder says where, and one sentence on stderr names the log.
#include <filesystem>
#include <string>
#include <vector>

namespace CrashLog {
// Call once, early, on the main thread. The log appears in this folder only when there is a crash.
void Install(const std::filesystem::path& folder);
// Also without a crash: who calls this, the innermost function first. One without a name is told as PROGRAM PLACE, for addr2line.
std::vector<std::string> Callers();
}  // namespace CrashLog
