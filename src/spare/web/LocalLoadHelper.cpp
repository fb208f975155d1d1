#include "spare/web/LocalLoadHelper.h"

#include "engine/data/Fields.h"
#include "engine/storage/Files.h"

FIELDS_OF(LocalLoadHelper, Component)

static auto Find(std::vector<LocalRequest>& requests, const std::string& path) {
    return std::find_if(requests.begin(), requests.end(), [&](const LocalRequest& r) { return r.path == path; });
}

void LocalLoadHelper::StartLoad(const std::string& path, eAssetType type, Done cb, Callback<void(float)> progressCb, Done errorCb) {
    auto request = Find(listLocalRequest, path);
    if (request == listLocalRequest.end()) {
        listLocalRequest.push_back({path, type, {}, {}, {}});
        request = std::prev(listLocalRequest.end());
    }
    if (std::find(request->cb.begin(), request->cb.end(), cb) != request->cb.end()) return;
    request->cb.push_back(std::move(cb));
    request->progressCb.push_back(std::move(progressCb));
    request->errorCb.push_back(std::move(errorCb));
}

// This also works for a file that Load() is about to read. The other files are still read.
void LocalLoadHelper::StopLocalLoad(const std::string& path) {
    if (auto request = Find(listLocalRequest, path); request != listLocalRequest.end()) listLocalRequest.erase(request);
}

void LocalLoadHelper::Update() {
    if (!isLoading && !listLocalRequest.empty()) Load(listLocalRequest.front().path);
}

Routine LocalLoadHelper::Load(std::string path) {
    isLoading = true;
    co_await NextFixedStep();
    isLoading = false;
    auto request = Find(listLocalRequest, path);
    if (request == listLocalRequest.end()) co_return;
    LocalRequest done = std::move(*request);
    listLocalRequest.erase(request);
    auto bytes = FileSteps::ReadWhole(path);
    for (const auto& tell : done.progressCb) tell(1);
    if (bytes) {
        for (const auto& tell : done.cb) tell(*bytes);
    } else {
        std::string error = "the file can't be read: " + path;
        for (const auto& tell : done.errorCb) tell(error);
    }
}
