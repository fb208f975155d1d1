#include "services/cloud/TidemillGameSaveData.h"

#include "core/DebugMode.h"
#include "data/records/StoredRecord.h"
#include "engine/Context.h"
#include "engine/data/Json.h"
#include "engine/platform/Device.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/DataStatic.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "services/cloud/CloudManager.h"

namespace {
// The records in `first`, in this order, then all others.
std::vector<const StoredRecordBase*> Records() {
    static constexpr std::string_view first[] = {"playerInfo", "tutorialInfo", "playerRecordInfo", "shopInfo"};
    auto records = StoredRecordBase::All();
    auto place = [](const StoredRecordBase* record) { return std::find(std::begin(first), std::end(first), record->name); };
    std::stable_sort(records.begin(), records.end(), [&](auto* a, auto* b) { return place(a) < place(b); });
    return records;
}

// Every document has these two records. Others may be missing in older documents.
bool MayBeMissing(const std::string& name) { return name != "playerInfo" && name != "playerRecordInfo"; }

// Reads the records in `data` without changing the current ones. Returns a function for each record that will change: called with true, it
// replaces the current record; called with false, it restores the old one. If a record can't be read, logs the error and returns an empty list.
std::vector<std::function<void(bool)>> Check(const std::string& data) {
    std::vector<std::function<void(bool)>> puts;
    std::string error;
    auto document = Json::Parse(data, &error);
    auto refuse = [&] {
        Log::Error("the cloud's saved game can't be read: {}", error);
        return std::vector<std::function<void(bool)>>();
    };
    if (!document) return refuse();
    for (auto* record : Records()) {
        const Json& part = (*document)[record->name];
        if (part.IsNull() && MayBeMissing(record->name)) {
            if (auto put = record->ReadOlder()) puts.push_back(std::move(put));
            continue;
        }
        if (part.IsNull()) error = "it is missing";
        auto put = part.IsNull() ? nullptr : record->Read(part.ToText(), error);
        if (!put) {
            error = fmt::format("{}: {}", record->name, error);
            return refuse();
        }
        puts.push_back(std::move(put));
    }
    return puts;
}

struct Refusal {
    bool isNew = false;
};
}  // namespace

bool TidemillGameSaveData::TakeRefusal() { return std::exchange(Context::Of<Refusal>().isNew, false); }

std::optional<std::string> TidemillGameSaveData::Save() {
    std::string text;
    for (auto* record : Records()) text += fmt::format("{}\"{}\":{}", text.empty() ? '{' : ',', record->name, record->Write());
    text += '}';
    errno = ENOENT;
    std::ofstream file(Device::PlayerFolder().empty() ? "" : CloudManager::TMP_FILE_SAVE_PATH(), std::ios::binary);
    file << text;
    file.close();
    if (file) return text;
    Log::Error("Failed to write to file: {}", std::strerror(errno));
    return std::nullopt;
}

bool TidemillGameSaveData::Load(const CloudSaveData& game) {
    Context::Of<Refusal>().isNew = true;  // count this load as failed until all records are loaded
    auto puts = Check(game.data);
    if (puts.empty()) return false;
    size_t done = 0;
    try {
        for (; done < puts.size(); ++done) puts[done](true);
    } catch (...) {
        LogFailure("loading the cloud's saved game");
        for (size_t i = 0; i <= done; ++i) puts[i](false);
        return false;
    }
    DataStatic::SaveAllData();
    CloudManager::Keep(game);  // in the same frame as SaveAllData(), so that both are saved together
    Context::Of<Refusal>().isNew = false;
    DebugLog("TidemillGameSaveData Load Success!");
    return true;
}

bool TidemillGameSaveData::Replace(const CloudSaveData& game, Callback<void()> taken) {
    if (Check(game.data).empty()) return false;
    auto change = [game, taken] {
        if (!Load(game)) return;
        OfflineTimeCounter::inst()->Forget();
        taken();
    };
    Mgr::sceneMgr()->RunBetweenWorlds({NoOwner, change});
    DataStatic::player()->ChangeGame(ChapterOf(game.data));
    return true;
}

int TidemillGameSaveData::ChapterOf(const std::string& document) {
    int last = -1;
    const Json game = Json::Parse(document).value_or(Json());
    for (const Json& chapter : game["playerInfo"]["chapters"].Items())
        if (chapter["isUnlocked"].AsBool()) last = std::max(last, chapter["id"].AsInt(-1));
    return last + 1;
}
