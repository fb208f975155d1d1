#include "services/cloud/CloudManager.h"

#include "core/DebugMode.h"
#include "data/records/SaveManager.h"
#include "engine/platform/Device.h"
#include "framework/Mgr.h"

namespace {
constexpr const char* Platform = "Linux";
std::string Unsupported() { return fmt::format("Unsupported platform:{}", Platform); }

// Failures go to the caller's error callback.
template <class Step>
void Guard(const char* where, const CloudManager::Error& errorCb, Step&& step) {
    try {
        step();
    } catch (const std::exception& e) {
        errorCb(fmt::format("{} error, exception:{}", where, e.what()));
    }
}
}  // namespace

std::string CloudManager::TMP_FILE_SAVE_PATH() { return Device::PlayerFolder() + "/tmp_save.sav"; }

void CloudManager::Keep(const CloudSaveData& version) { Mgr::saveMgr()->SetRecord(KeyLastSaveTime, std::to_string(version.lastModifyTimeTick)); }

void CloudManager::Init() {
    if (!service_) return;
    _cloudServiceAdapter = std::make_unique<GooglePlayServiceHandler>(*service_);
    _cloudServiceAdapter->Init();
}

bool CloudManager::IsLogin() const { return _cloudServiceAdapter && _cloudServiceAdapter->GetCurrentStatus() == CloudAdapterStatus::Success; }

void CloudManager::Stop() {
    if (_cloudServiceAdapter) _cloudServiceAdapter->Stop();
    _cloudServiceAdapter = nullptr;
}

void CloudManager::Login(LoginResult onResultCb) {
    if (_cloudServiceAdapter) return _cloudServiceAdapter->Login(std::move(onResultCb));
    std::string error = "Login  " + Unsupported();
    Log::Error("{}", error);
    onResultCb(false, error);
}

// ---------------------------------------------------------------- upload
void CloudManager::SaveMainData(std::string data, Callback<void(bool)> onFinishCb, Error errorCb) {
    DebugLog("SaveMainData Start");
    if (!IsLogin()) {
        DebugLog("SaveMainData {}", Unsupported());
        return errorCb(Unsupported());
    }
    if (data.empty()) return errorCb("SaveMainData error, exception:there is nothing to save");
    Guard("SaveMainData", errorCb, [&] {
        _cloudServiceAdapter->GetLastSavedTime(MainDataName, {this, [=, this] { Upload(data, onFinishCb, errorCb); }});
    });
}

void CloudManager::Upload(std::string data, Callback<void(bool)> onFinishCb, Error errorCb) {
    if (!_cloudServiceAdapter) return errorCb(Unsupported());  // stopped meanwhile
    DebugLog("SaveToCloud Start");
    auto saved = [onFinishCb](bool isSaved, const CloudSaveData* stored) {
        if (isSaved) {
            DebugLog("SaveToCloud Success {}", stored->lastModifyTimeTick);
            Keep(*stored);
        }
        onFinishCb(isSaved);
    };
    _cloudServiceAdapter->SaveToCloud(MainDataName, {std::move(data), -1}, {this, saved}, errorCb);
}

// ---------------------------------------------------------------- download
void CloudManager::LoadMainData(LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb) {
    DebugLog("LoadMainData Start");
    if (!IsLogin()) {
        DebugLog("LoadMainData {}", Unsupported());
        return errorCb(Unsupported());
    }
    _cloudServiceAdapter->LoadFromCloud(MainDataName, {this, [=, this](const CloudSaveData* data) {
        Guard("LoadMainData", errorCb, [&] { Decide(data, onLoadCb, errorCb, onConflictCb); });
    }}, errorCb);
}

void CloudManager::Decide(const CloudSaveData* data, LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb) {
    if (!data || data->data.empty()) {
        DebugLog("LoadMainData Not Have Exist Cloud Data");
        onLoadCb(-1, nullptr);
        return;
    }
    GameSaveManager& records = *Mgr::saveMgr();
    if (!records.HasRecord(KeyLastSaveTime)) {
        DebugLog("Cloud Data Exist But Local Not Exist Cloud Data");
    } else if (records.GetValue(KeyLastSaveTime) == std::to_string(data->lastModifyTimeTick)) {
        DebugLog("Same ModifyTimeTick Version, Now Skip");
        onLoadCb(-1, nullptr);
        return;
    } else {
        DebugLog("Cloud Data Exist And Local Exist Cloud Data");
    }
    onConflictCb(*data, {this, [data = *data, onLoadCb, errorCb](bool takeCloud) {
        DebugLog("LoadMainData Panel Choose {}", takeCloud ? "True" : "False");
        DebugLog("LoadMainData End");
        Guard("LoadMainData", errorCb, [&] {
            onLoadCb(takeCloud, &data);
            if (!takeCloud) Keep(data);  // not asked again
        });
    }});
}
