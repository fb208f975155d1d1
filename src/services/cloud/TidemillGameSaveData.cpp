#include "services/cloud/TidemillGameSaveData.h"

#include "data/records/PlayerInfo.h"
#include "data/records/StoredRecord.h"
#include "engine/data/Json.h"
#include "engine/platform/Device.h"
#include "models/DataStatic.h"
#include "services/cloud/CloudManager.h"

namespace {
// The document's order, and after these whoever joined later.
std::vector<const StoredRecordBase*> Records() {
    static constexpr std::string_view first[] = {"playerInfo", "tutorialInfo", "playerRecordInfo", "shopInfo"};
    auto records = StoredRecordBase::All();
    auto place = [](const StoredRecordBase* record) { return std::find(std::begin(first), std::end(first), record->name); };
    std::stable_sort(records.begin(), records.end(), [&](auto* a, auto* b) { return place(a) < place(b); });
    return records;
}

// Every save has had these two. What joined later is missing in older ones, and stays as this device has it.
bool MayBeMissing(const std::string& name) { return name != "playerInfo" && name != "playerRecordInfo"; }

// Not one record is touched before all have been checked.
std::vector<std::function<void(bool)>> Check(const std::string& data, std::string& error) {
    std::vector<std::function<void(bool)>> puts;
    auto document = Json::Parse(data, &error);
    if (!document) return {};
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
            return {};
        }
        puts.push_back(std::move(put));
    }
    return puts;
}
}  // namespace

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

bool TidemillGameSaveData::Load(const std::string& data) {
    std::string error;
    auto puts = Check(data, error);
    if (puts.empty()) {
        Log::Error("the cloud's save can't be read: {}", error);
        return false;
    }
    size_t done = 0;
    try {
        for (; done < puts.size(); ++done) puts[done](true);
    } catch (...) {
        LogFailure("taking over the cloud's save");
        for (size_t i = 0; i <= done; ++i) puts[i](false);
        return false;
    }
    DataStatic::SaveAllData();
    return true;
}
