#pragma once
// Loads the game's tables and a status file at start. A file in the player's folder replaces the shipped file of the same name; if it can't
// be read, the shipped one is used.
#include <memory>
#include <string>

#include "engine/time/Routine.h"
#include "framework/IMgr.h"

struct DataSources;

struct EmfData {
    std::string status, message;
};

namespace CFramework {

class IProtoManager : public IMgr {
public:
    // Null until the status file is loaded. GetData() is null until the tables are loaded.
    virtual const EmfData* GetEmfData() = 0;
    virtual std::shared_ptr<const DataSources> GetData() = 0;
};

class StaticProtoDataManager : public IProtoManager {
public:
    void Init() override;
    bool IsInited() override { return m_data != nullptr; }
    bool CanSkip() override { return false; }
    void Dispose() override;
    const char* FullName() const override { return "CFramework.StaticProtoDataManager"; }
    const EmfData* GetEmfData() override { return emf_data.get(); }
    std::shared_ptr<const DataSources> GetData() override { return m_data; }

private:
    Routine LoadProtoFiles();
    Routine LoadEmfFiles();
    std::shared_ptr<const DataSources> m_data;
    std::unique_ptr<EmfData> emf_data;
    Routine tables_, status_;
};

}  // namespace CFramework
