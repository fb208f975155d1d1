#pragma once
// The interface through which CloudManager uses a service for saved games, and its implementation with IGamesService.
#include "services/cloud/GamesService.h"

enum class CloudAdapterStatus { UnLogged, Success, Logging, Fail };

struct CloudSaveData {
    std::string data;
    int64_t lastModifyTimeTick = -1;  // time of the saved version, -1 for none; only compare for equality
};

class BaseCloudServiceHandler : public Tracked {
public:
    using LoginResult = Callback<void(bool, const std::string&)>;
    using SaveResult = Callback<void(bool, const CloudSaveData*)>;
    using LoadResult = Callback<void(const CloudSaveData*)>;
    using Error = Callback<void(const std::string&)>;

    virtual void Init() {}
    virtual CloudAdapterStatus GetCurrentStatus() { return CloudAdapterStatus::UnLogged; }
    virtual std::string GetUserId() { return {}; }
    virtual std::string GetUserName() { return {}; }
    virtual void Stop() {}
    virtual void Login(LoginResult /*resultCb*/) {}
    // Saves only if the cloud's version has the time in `saveData`, or if the cloud has no version yet. Otherwise calls `errorCb`, because
    // another device may have saved.
    virtual void SaveToCloud(const std::string& /*dataName*/, CloudSaveData /*saveData*/, SaveResult /*onFinishCb*/, Error /*errorCb*/) {}
    // `known` is the time of the version that this device already knows. If the cloud still has the same version, the result contains only
    // its time, without the data.
    virtual void LoadFromCloud(const std::string& /*dataName*/, int64_t /*known*/, LoadResult /*onLoadCb*/, Error /*errorCb*/) {}
    virtual void GetLastSavedTime(const std::string& /*dataName*/, Callback<void(int64_t)> /*onReadDataTimeCb*/) {}  // -1 if it can't be read
};

class GooglePlayServiceHandler : public BaseCloudServiceHandler {
public:
    explicit GooglePlayServiceHandler(IGamesService& service) : service_(&service) {}
    void Init() override;
    CloudAdapterStatus GetCurrentStatus() override { return _currentStatus; }
    std::string GetUserId() override { return service_->UserId(); }
    std::string GetUserName() override { return service_->UserName(); }
    void Login(LoginResult resultCb) override;
    void SaveToCloud(const std::string& dataName, CloudSaveData saveData, SaveResult onFinishCb, Error errorCb) override;
    void LoadFromCloud(const std::string& dataName, int64_t known, LoadResult onLoadCb, Error errorCb) override;
    void GetLastSavedTime(const std::string& dataName, Callback<void(int64_t)> onReadDataTimeCb) override;

private:
    void OnSignedIn(GamesStatus status);
    CloudAdapterStatus _currentStatus = CloudAdapterStatus::UnLogged;
    LoginResult _loginCallback;
    Ref<IGamesService> service_;
};
