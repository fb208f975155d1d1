#pragma once
// The saved game as one JSON document for the cloud. It contains all StoredRecords.
#include <optional>
#include <string>

#include "engine/time/Callback.h"
#include "services/cloud/CloudServiceHandler.h"

namespace TidemillGameSaveData {
// Returns the document, and also writes it to CloudManager::TMP_FILE_SAVE_PATH(). nullopt if the file can't be written.
std::optional<std::string> Save();
// Replaces the current records with those of the document, and saves them. If one can't be read or used, all stay as they were, the error
// is logged, and it returns false. For records that an older document doesn't have yet, see StoredRecordBase::ReadOlder(). Only call it
// while no world is open, because a world keeps references to its records.
bool Load(const CloudSaveData& game);
// Like Load(), but while the game is played: first closes the world, then loads the records, calls `taken`, and opens the loaded game's
// harbour. If the document can't be read, it does nothing and returns false.
bool Replace(const CloudSaveData& game, Callback<void()> taken = {});
// Whether the last Load() failed; true only once for each failure. If so, tell the player that the chosen game couldn't be loaded, and that
// this device's game continues.
bool TakeRefusal();
int ChapterOf(const std::string& document);  // index of the last unlocked chapter, from 0
}  // namespace TidemillGameSaveData
