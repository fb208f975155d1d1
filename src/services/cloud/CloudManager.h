#pragma once
// Uploads and downloads the player's saved game. If the cloud has a version that this device neither saved nor loaded, the player must
// choose, and uploads fail until then. CloudLogin decides when to check the cloud and when to upload.
#include "framework/IMgr.h"
#include "services/cloud/CloudServiceHandler.h"

class CloudManager : public IMgr {
public:
    static constexpr const char* MainDataName = "main_game_progress";
    static constexpr const char* KeyLastSaveTime = "last_save_time_tick";
    static constexpr const char* KeyUpload = "last_upload_sum";  // checksums of uploads that aren't confirmed yet
    static std::string TMP_FILE_SAVE_PATH();

    using LoginResult = BaseCloudServiceHandler::LoginResult;
    using Error = BaseCloudServiceHandler::Error;
    // `state` is 1 if the player chose the cloud's game, which the caller must load; 0 if they chose this device's game; -1 if the cloud
    // has no other game, or only one that the player has already refused.
    using LoadCb = Callback<void(int64_t state, const CloudSaveData* data)>;
    using Choose = Callback<void(bool takeCloud)>;
    using ConflictCb = Callback<void(const CloudSaveData& cloud, Choose choose)>;

    explicit CloudManager(std::unique_ptr<IGamesService> service) : service_(std::move(service)) {}
    void Init() override;
    bool IsInited() override { return _cloudServiceAdapter != nullptr; }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "CloudManager"; }

    // Stores that this device has this version, or that the player has refused it. LoadMainData() then no longer offers it.
    static void Keep(const CloudSaveData& version);
    static bool IsKept(const CloudSaveData& version) { return version.lastModifyTimeTick == Kept(); }
    bool IsLogin() const;
    // Whether to sign in automatically, even after a failed attempt: the player uses the cloud and hasn't refused to sign in during this session.
    bool MayLogin() const;
    std::string GetUserName() const { return _cloudServiceAdapter ? _cloudServiceAdapter->GetUserName() : ""; }
    void Stop();
    void Login(LoginResult onResultCb);
    void SaveMainData(std::string data, Callback<void(bool)> onFinishCb, Error errorCb);
    void LoadMainData(LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb);

private:
    static int64_t Kept();  // time of the version last passed to Keep(), -1 for none
    void Decide(const CloudSaveData* data, LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb);
    std::unique_ptr<IGamesService> service_;
    std::unique_ptr<BaseCloudServiceHandler> _cloudServiceAdapter;
};
