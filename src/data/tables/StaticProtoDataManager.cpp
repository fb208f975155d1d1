#include "data/tables/StaticProtoDataManager.h"

#include "data/tables/DataSources.h"
#include "engine/assets/Assets.h"
#include "engine/data/Json.h"
#include "engine/data/Wire.h"

namespace CFramework {

// Reads the player's file. If there is none, or `read` rejects it, reads the shipped file.
template <class Read>
static bool ReadEither(const char* kind, const char* name, Read read) {
    if (!Assets::Exists(kind, name)) {
        Log::Info("{}/{} is missing", kind, name);
        return false;
    }
    if (auto bytes = Assets::Read(kind, name); bytes && read(*bytes)) return true;
    Log::Error("{}/{} can't be read; using the shipped file", kind, name);
    auto shipped = Assets::ReadShipped(kind, name);
    return shipped && read(*shipped);
}

void StaticProtoDataManager::Init() {
    tables_ = LoadProtoFiles();
    status_ = LoadEmfFiles();
}

Routine StaticProtoDataManager::LoadProtoFiles() {
    co_await NextFrame();
    ReadEither("Protos", "DataSources.bytes", [this](const std::string& bytes) {
        auto tables = std::make_shared<DataSources>();
        // Wire::Read() accepts an empty file, but the tables then have no rows.
        if (!Wire::Read(*tables, bytes) || tables->m_ChapterData.empty()) return false;
        m_data = std::move(tables);
        return true;
    });
}

Routine StaticProtoDataManager::LoadEmfFiles() {
    co_await NextFrame();
    ReadEither("Emf", "emfile.json", [this](const std::string& text) {
        auto json = Json::Parse(text);
        if (!json) return false;
        emf_data = std::make_unique<EmfData>(EmfData{(*json)["status"].AsText(), (*json)["message"].AsText()});
        return true;
    });
}

void StaticProtoDataManager::Dispose() {
    tables_.Stop();
    status_.Stop();
    m_data = nullptr;
}

}  // namespace CFramework
