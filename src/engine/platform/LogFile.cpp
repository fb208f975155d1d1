#include "engine/platform/LogFile.h"

void LogFile::Begin(const std::filesystem::path& folder) {
    std::error_code ignored;  // the game needs a new log even if there is no previous one, or if it can't be renamed
    std::filesystem::rename(folder / "tidemill.log", folder / "tidemill.before.log", ignored);
    Log::SetFile((folder / "tidemill.log").string());
}
