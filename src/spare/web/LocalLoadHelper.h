#pragma once
// Reads local files one at a time, at most one in a frame. Several requests for one path are combined.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "core/MonoSingleton.h"
#include "engine/time/Routine.h"

struct LocalRequest {
    std::string path;
    eAssetType type = eAssetType::Text;                  // not used: files are always read as bytes
    std::vector<Callback<void(const std::string&)>> cb;  // called with the file's bytes
    std::vector<Callback<void(float)>> progressCb;
    std::vector<Callback<void(const std::string&)>> errorCb;
};

class LocalLoadHelper : public MonoSingleton<LocalLoadHelper> {
    REFLECTED
public:
    using Done = Callback<void(const std::string&)>;
    void StartLoad(const std::string& path, eAssetType type, Done cb, Callback<void(float)> progressCb, Done errorCb);
    void StopLocalLoad(const std::string& path);
    void Update() override;

private:
    Routine Load(std::string path);
    std::vector<LocalRequest> listLocalRequest;
    bool isLoading = false;
};
