#pragma once
// The log file that players find after a problem.
#include <filesystem>

namespace LogFile {
// From now on, the log is also written to `folder`/tidemill.log, beginning with the lines so far. The previous file becomes
// tidemill.before.log, because players first start the game again and only then look for the reason.
void Begin(const std::filesystem::path& folder);
}  // namespace LogFile
