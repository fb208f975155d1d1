#pragma once
// The player's records as one document, as the cloud save carries them: all that are a StoredRecord.
#include <optional>
#include <string>

namespace TidemillGameSaveData {
// The document, which then also stands in CloudManager::TMP_FILE_SAVE_PATH. Nothing when it couldn't be written.
std::optional<std::string> Save();
// Puts the document's records in place of the live ones and stores them. False, with a log line, when one of them can't be
// read or used; then all stay as they were. A record that the document lacks because it came later stays as it is.
bool Load(const std::string& data);
}  // namespace TidemillGameSaveData
