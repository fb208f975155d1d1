#pragma once
// The player's progress in the cloud: uploads it, and downloads it with a question when the cloud holds a version that this
// device neither made nor took. Nothing is uploaded over such a one, so each upload begins with a look: see CloudLogin.
#include "framework/IMgr.h"
#include "services/cloud/CloudServiceHandler.h"

class CloudManager : public IMgr {
public:
    static constexpr const char* MainDataName = "main_game_progress";
    static constexpr const char* KeyLastSaveTime = "last_save_time_tick";
    static constexpr const char* KeyUpload = "last_upload_sum";  // of what was sent and not confirmed yet
    static std::string TMP_FILE_SAVE_PATH();

    using LoginResult = BaseCloudServiceHandler::LoginResult;
    using Error = BaseCloudServiceHandler::Error;
    // 1: the player wants the cloud's data, which TidemillGameSaveData takes over; else there is nothing to do.
    using LoadCb = Callback<void(int64_t state, const CloudSaveData* data)>;
    using Choose = Callback<void(bool takeCloud)>;
    using ConflictCb = Callback<void(const CloudSaveData& cloud, Choose choose)>;

    explicit CloudManager(std::unique_ptr<IGamesService> service) : service_(std::move(service)) {}
    void Init() override;
    bool IsInited() override { return _cloudServiceAdapter != nullptr; }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "CloudManager"; }

    // From now on this device has that version. One that it couldn't take is offered again.
    static void Keep(const CloudSaveData& version);
    static bool IsKept(const CloudSaveData& version) { return version.lastModifyTimeTick == Kept(); }
    bool IsLogin() const;
    // Nobody has refused, and he uses the cloud: perhaps there was no network when the game began.
    bool MayLogin() const;
    std::string GetUserName() const { return _cloudServiceAdapter ? _cloudServiceAdapter->GetUserName() : ""; }
    void Stop();
    void Login(LoginResult onResultCb);
    void SaveMainData(std::string data, Callback<void(bool)> onFinishCb, Error errorCb);
    void LoadMainData(LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb);

private:
    static int64_t Kept();  // the version that this device has; -1: none
    void Decide(const CloudSaveData* data, LoadCb onLoadCb, Error errorCb, ConflictCb onConflictCb);
    std::unique_ptr<IGamesService> service_;
    std::unique_ptr<BaseCloudServiceHandler> _cloudServiceAdapter;
};
