#include "SavedGames.h"

#include "app/Game.h"
#include "data/records/StoredRecord.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static std::string folder;

void SavedGames::SetFolder(std::string name) { folder = std::move(name); }

static void Keep(const std::string& name, int64_t time) {
    if (folder.empty()) return;
    std::ofstream file(folder + "/" + name);
    if (time) file << "Time\n" << time << '\n';
    for (const auto* record : StoredRecordBase::All())
        if (record->name != "tutorialInfo")  // left out, because the harbour's tutorials aren't finished in it
            file << char(std::toupper(record->name[0])) << record->name.substr(1) << '\n' << record->Write() << '\n';
}
void SavedGames::KeepChapter() { Keep(std::to_string(DataStatic::player()->GetCurrentChapterUseIndex() + 1), 0); }
void SavedGames::KeepDay(double seconds) { Keep(fmt::format("day{}", int((seconds / 3600 + 10) / 24) + 1), GameSettings().unixTime + int64_t(seconds)); }
