#pragma once
// The player's records as one document, as the cloud save carries them. Each record's owner has it carried once, at start-up:
//
//     TidemillGameSaveData::Carry<ShopInfo>("shopInfo", [] { return shop->Info(); }, [](std::shared_ptr<ShopInfo> info) { ... });
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/JsonFields.h"

namespace TidemillGameSaveData {
// The document, which then also stands in CloudManager::TMP_FILE_SAVE_PATH. Nothing when it couldn't be written.
std::optional<std::string> Save();
// Puts the document's records in place of the live ones and stores them. False, with a log line, when one of them can't be
// read or used; then all stay as they were.
bool Load(const std::string& data);

struct Carried {
    std::string name;
    std::function<std::string()> write;
    // Checks a record; what it returns puts it in place, or with false the one from before. Empty when it can't be read.
    std::function<std::function<void(bool)>(const std::string& json, std::string& error)> read;
};
// In this order, whoever comes first: playerInfo, tutorialInfo, playerRecordInfo, shopInfo.
void Carry(Carried record);

// `whatLacks` names what a readable record must have and hasn't.
template <class T>
void Carry(std::string name, std::function<std::shared_ptr<T>()> get, std::function<void(std::shared_ptr<T>)> set,
           std::function<std::string(const T&)> whatLacks = {}) {
    auto read = [get, set, whatLacks](const std::string& json, std::string& error) -> std::function<void(bool)> {
        auto now = get(), next = std::make_shared<T>();
        if (!JsonFields::Read(*next, json, error)) return {};
        if (whatLacks && !(error = whatLacks(*next)).empty()) return {};
        return [=](bool isNew) { set(isNew ? next : now); };
    };
    Carry({std::move(name), [get] { return JsonFields::Write(*get()); }, read});
}
}  // namespace TidemillGameSaveData
