#pragma once
// The player's records as one document, as the cloud save carries them: all that are a StoredRecord.
#include <optional>
#include <string>

#include "engine/time/Callback.h"
#include "services/cloud/CloudServiceHandler.h"

namespace TidemillGameSaveData {
// The document, which then also stands in CloudManager::TMP_FILE_SAVE_PATH. Nothing when it couldn't be written.
std::optional<std::string> Save();
// Puts the document's records in place of the live ones and stores them. False, with a log line, when one of them can't be
// read or used; then all stay as they were. A record that the document lacks because it came later stays as it is.
// Only while no world is there: what lives in one holds on to the records that it began with.
bool Load(const CloudSaveData& game);
// The same for a game that is being played. Its world ends first; then the records change, `taken` is called, and the new
// game's harbour comes. False when the document can't be read; then nothing happens.
bool Replace(const CloudSaveData& game, Callback<void()> taken = {});
bool TakeRefusal();                          // true once after Load failed: the player chose that game, and is to hear that he plays on with his own
int ChapterOf(const std::string& document);  // how far its player has come
}  // namespace TidemillGameSaveData
