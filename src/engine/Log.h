#pragma once
// The game's log: lines go to stderr and to the player's log file, and the last ones can be searched.
// A step that fails in every frame must not fill it: a line that repeats is written once and then counted.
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

// Lines since the last Clear that contain the text, oldest first (the last 10,000 lines are kept).
std::vector<std::string> Find(std::string_view text);
void Clear();
// Also write to this file from now on; an empty path ends that.
void SetFile(const std::string& path);
void SetQuiet(bool quiet);  // nothing on stderr: tests of failures, the robot
}  // namespace Log
