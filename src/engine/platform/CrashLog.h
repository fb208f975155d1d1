#pragma once
// When the game crashes, writes a log with the calls that led there, and the log's path to stderr.
#include <filesystem>
#include <string>
#include <vector>

namespace CrashLog {
// Call once, early, on the main thread. A file appears in `folder` only when the game crashes. It contains `version`, because its addresses
// are valid only for that version.
void Install(const std::filesystem::path& folder, const std::string& version);
// The functions that have led to this call, innermost first; works without a crash. A function without a name is given as "PROGRAM
// ADDRESS", for addr2line -e.
std::vector<std::string> Callers();
}  // namespace CrashLog
