#pragma once
// The game's log. Lines go to stderr and, with date and time, to the player's log file. A repeated line is written only the 1st, 10th,
// 100th ... time, with the count, so that a step that fails in each frame doesn't fill the log.
#include <fmt/core.h>

#include <string>
#include <string_view>
#include <vector>

namespace Log {
enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view line);
void Write(Level level, fmt::string_view text, fmt::format_args values);

template <class... A>
void Info(fmt::format_string<A...> text, A&&... args) { Write(Level::Info, text, fmt::make_format_args(args...)); }
template <class... A>
void Warning(fmt::format_string<A...> text, A&&... args) { Write(Level::Warning, text, fmt::make_format_args(args...)); }
template <class... A>
void Error(fmt::format_string<A...> text, A&&... args) { Write(Level::Error, text, fmt::make_format_args(args...)); }

// Lines since the last Clear() that contain the text, oldest first. Only the last 10,000 lines are kept.
std::vector<std::string> Find(std::string_view text);
void Clear();
// Also writes to this file, beginning with the lines so far; an empty path stops that.
void SetFile(const std::string& path);
void SetQuiet(bool quiet);            // writes nothing to stderr: for tests of failures and for tools
void SetTerminalLevel(Level lowest);  // writes lines below this level only to the file
}  // namespace Log
