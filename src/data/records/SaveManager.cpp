#include "data/records/SaveManager.h"

#include "data/records/PlayerInfo.h"
#include "engine/Log.h"
#include "engine/platform/Device.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"

namespace CFramework {

std::string SaveFactory::PathOf(std::string_view record) {
    static const std::map<std::string_view, const char*> files = {
        {"PlayerInfo", "playerinfo.sav"}, {"SettingInfo", "setting.sav"}, {"PlayerRecordInfo", "playerrecord.sav"}};
    auto file = files.find(record);
    if (file == files.end()) throw std::invalid_argument(fmt::format("No path for this type:{}", record));
    return fmt::format("{}/{}", Device::PlayerFolder(), file->second);
}

void SaveManager::Init() {
    if (!IsExist<PlayerInfo>() && Storage::Player().FoundDamage()) isGameLost_ = true;
    InitData<PlayerInfo>();
}

bool SaveManager::Has(const std::string& name) { return Storage::Player().Has(name); }
void SaveManager::Write(const std::string& name, std::string text) { Storage::Player().Set(name, std::move(text)); }
void SaveManager::DeleteAllData() { Storage::Player().RemoveAll(); }

// Copies the loaded fields over the start values: numbers and flags always, even if the JSON lacks them; texts and nested records if the JSON
// has them; lists if they aren't empty. If the saved text can't be parsed or has a fault, uses the last good one, or else the start values.
void SaveManager::Read(const std::string& name, const FieldTable& table, void* loaded, void* record, void (*clear)(void*), std::string (*fault)(const void*)) {
    bool isGame = name == GetPath<PlayerInfo>(), isNewest = true;
    for (auto text = Storage::Player().Get(name); text; text = Storage::Player().Reject(name), isNewest = false) {
        std::string error;
        std::vector<bool> given;
        if (!JsonFields::Read(table, loaded, *text, error, &given) || (fault && !(error = fault(loaded)).empty())) {
            Log::Error("the stored {} can't be read: {}", name, error);
            clear(loaded);
            continue;
        }
        for (size_t i = 0; i < table.fields.size(); ++i) {
            const Field& field = table.fields[i];
            using K = FieldType::Kind;
            K kind = field.type->kind;
            const void* value = field.In(static_cast<const void*>(loaded));
            if (!given[i] && (kind == K::Text || kind == K::Record || kind == K::Optional)) continue;
            if (kind == K::List && field.type->count(value) == 0) continue;
            field.type->copy(field.In(record), value);
        }
        if (isGame && !isNewest) isOlderGame_ = true;
        return;
    }
    if (isGame) isGameLost_ = true;
    Log::Error("no stored {} can be read; using its start values", name);
    Write(name, JsonFields::Write(table, record));
}

}  // namespace CFramework

bool RecordInfo::HasKey(const std::string& key) const { return std::ranges::find(datas, key, &RecordData::m_key) != datas.end(); }
std::string RecordInfo::GetKey(const std::string& key) const {
    auto known = std::ranges::find(datas, key, &RecordData::m_key);
    return known == datas.end() ? "" : known->m_value;
}
void RecordInfo::SetKey(const std::string& key, const std::string& value) {
    auto known = std::ranges::find(datas, key, &RecordData::m_key);
    if (known == datas.end()) datas.push_back({key, value});
    else known->m_value = value;
}
void RecordInfo::DeleteKey(const std::string& key) {
    std::erase_if(datas, [&](const RecordData& data) { return data.m_key == key; });
}

void GameSaveManager::Init() {
    InitData<RecordInfo>();
    recordData = Load<RecordInfo>();
    SaveManager::Init();
}
void GameSaveManager::SetRecord(const std::string& key, const std::string& value) {
    recordData.SetKey(key, value);
    Save(recordData);
}
