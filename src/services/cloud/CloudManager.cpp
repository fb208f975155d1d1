#include "services/cloud/CloudManager.h"

#include "core/DebugMode.h"
#include "data/records/SaveManager.h"
#include "engine/platform/Device.h"
#include "engine/storage/Cipher.h"
#include "framework/Mgr.h"

namespace {
constexpr const char* Platform = "Linux";
// Length in characters: keep the checksums of the last four unconfirmed uploads, because any of these uploads may still reach the cloud.
constexpr size_t SumsKept = 4 * 32;
std::string Unsupported() { return fmt::format("Unsupported platform:{}", Platform); }

// Calls `step`. If it throws an exception, passes the message to `errorCb`.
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

void CloudManager::Keep(const CloudSaveData& version) {
    Mgr::saveMgr()->DeleteKey(KeyUpload);
    Mgr::saveMgr()->SetRecord(KeyLastSaveTime, std::to_string(version.lastModifyTimeTick));
}

int64_t CloudManager::Kept() {
    const GameSaveManager& records = *Mgr::saveMgr();
    return records.HasRecord(KeyLastSaveTime) ? std::strtoll(records.GetValue(KeyLastSaveTime).c_str(), nullptr, 10) : -1;
}

void CloudManager::Init() {
    if (!service_) return;
    _cloudServiceAdapter = std::make_unique<GooglePlayServiceHandler>(*service_);
    _cloudServiceAdapter->Init();
}

bool CloudManager::IsLogin() const { return _cloudServiceAdapter && _cloudServiceAdapter->GetCurrentStatus() == CloudAdapterStatus::Success; }

bool CloudManager::MayLogin() const {
    return _cloudServiceAdapter && _cloudServiceAdapter->GetCurrentStatus() == CloudAdapterStatus::UnLogged && Mgr::saveMgr()->HasRecord(KeyLastSaveTime);
}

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
        auto saved = [onFinishCb](bool isSaved, const CloudSaveData* stored) {
            if (isSaved) {
                DebugLog("SaveToCloud Success {}", stored->lastModifyTimeTick);
                Keep(*stored);
            }
            onFinishCb(isSaved);
        };
        // Save the upload's checksum, so that Decide() recognises this version even if the cloud's answer never arrives.
        Mgr::saveMgr()->SetRecord(KeyUpload, (Cipher::Md5(data) + Mgr::saveMgr()->GetValue(KeyUpload)).substr(0, SumsKept));
        DebugLog("SaveToCloud Start");
        _cloudServiceAdapter->SaveToCloud(MainDataName, {std::move(data), Kept()}, {this, saved}, errorCb);
    });
}

// ---------------------------------------------------------------- download
void CloudManager::LoadMainData(LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb) {
    DebugLog("LoadMainData Start");
    if (!IsLogin()) {
        DebugLog("LoadMainData {}", Unsupported());
        return errorCb(Unsupported());
    }
    _cloudServiceAdapter->LoadFromCloud(MainDataName, Kept(), {this, [=, this](const CloudSaveData* data) {
                                                                   Guard("LoadMainData", errorCb, [&] { Decide(data, onLoadCb, errorCb, onConflictCb); });
                                                               }},
                                        errorCb);
}

void CloudManager::Decide(const CloudSaveData* data, LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb) {
    if (data && Mgr::saveMgr()->GetValue(KeyUpload).find(Cipher::Md5(data->data)) != std::string::npos) Keep(*data);
    if (!data || data->data.empty() || IsKept(*data)) {
        DebugLog("LoadMainData: the cloud has no other saved game");
        onLoadCb(-1, nullptr);
        return;
    }
    onConflictCb(*data, {this, [=, data = *data](bool takeCloud) {
                             DebugLog("LoadMainData Panel Choose {}", takeCloud ? "True" : "False");
                             DebugLog("LoadMainData End");
                             if (!takeCloud) Keep(data);  // don't ask about this version again
                             Guard("LoadMainData", errorCb, [&] { onLoadCb(takeCloud, &data); });
                         }});
}
