#include "services/cloud/TidemillGameSaveData.h"

#include "engine/Context.h"
#include "engine/data/Json.h"
#include "engine/platform/Device.h"
#include "models/DataStatic.h"
#include "services/cloud/CloudManager.h"

namespace {
struct State {
    std::vector<TidemillGameSaveData::Carried> records;
    bool isReady = false;
};

size_t PlaceOf(const std::string& name) {
    static const std::string order[] = {"playerInfo", "tutorialInfo", "playerRecordInfo", "shopInfo"};
    return size_t(std::find(std::begin(order), std::end(order), name) - order);
}

std::vector<TidemillGameSaveData::Carried>& Records() {
    State& state = Context::Of<State>();
    if (!std::exchange(state.isReady, true)) {
        auto whatLacks = [](const PlayerInfo& info) { return std::string(info.chapters.empty() ? "it has no chapters" : ""); };
        TidemillGameSaveData::Carry<PlayerInfo>("playerInfo", DataStatic::GetPlayerInfo, DataStatic::SetPlayerInfo, whatLacks);
        TidemillGameSaveData::Carry<PlayerRecordInfo>("playerRecordInfo", DataStatic::GetRecordInfo, DataStatic::SetRecordInfo);
    }
    return state.records;
}

// Not one record is touched before all have been checked.
std::vector<std::function<void(bool)>> Check(const std::string& data, std::string& error) {
    std::vector<std::function<void(bool)>> puts;
    auto document = Json::Parse(data, &error);
    if (!document) return {};
    for (const auto& record : Records()) {
        const Json& part = (*document)[record.name];
        if (part.IsNull()) error = "it is missing";
        auto put = part.IsNull() ? nullptr : record.read(part.ToText(), error);
        if (!put) {
            error = fmt::format("{}: {}", record.name, error);
            return {};
        }
        puts.push_back(std::move(put));
    }
    return puts;
}
}  // namespace

void TidemillGameSaveData::Carry(Carried record) {
    auto& records = Records();
    std::erase_if(records, [&](const Carried& other) { return other.name == record.name; });
    auto next = std::find_if(records.begin(), records.end(), [&](const Carried& other) { return PlaceOf(other.name) > PlaceOf(record.name); });
    records.insert(next, std::move(record));
}

std::optional<std::string> TidemillGameSaveData::Save() {
    std::string text;
    for (const Carried& record : Records()) text += fmt::format("{}\"{}\":{}", text.empty() ? '{' : ',', record.name, record.write());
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
