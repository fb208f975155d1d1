#include "spare/web/LoadManager.h"

#include <filesystem>

#include "spare/web/Downloads.h"
#include "spare/web/LocalLoadHelper.h"
#include "spare/web/Net.h"

namespace CFramework {

void NetReq::OnProgress(float p) const {
    for (const auto& cb : progressCb) cb(p);
}
void NetReq::OnComplete(const std::string& path) const {
    for (const auto& cb : callback) cb(path);
}
void NetReq::OnError(const std::string& message) const {
    for (const auto& cb : errCb) cb(message);
}

// Removes the request before its callbacks run, because they may request the same file again.
std::unique_ptr<NetReq> LoadManager::Take(const std::string& url) {
    auto found = allWebReqs.find(url);
    if (found == allWebReqs.end()) return nullptr;
    auto request = std::move(found->second);
    allWebReqs.erase(found);
    return request;
}

void LoadManager::LoadFromWeb(const std::string& url, const std::string& savePath, Progress progressCb, TextDone callback, TextDone errCb) {
    auto& request = allWebReqs[url];
    bool isNew = !request;
    if (isNew) {
        request = std::make_unique<NetReq>();
        request->url = url;
        request->localPath = savePath;
    }
    request->progressCb.push_back(std::move(progressCb));
    request->callback.push_back(std::move(callback));
    request->errCb.push_back(std::move(errCb));
    if (!isNew) return;
    Ref<LoadManager> self = this;
    Downloads::Listener listener;
    listener.progress = [self, url](float part) {
        if (!self) return;
        if (auto found = self->allWebReqs.find(url); found != self->allWebReqs.end()) found->second->OnProgress(part);
    };
    listener.complete = [self, url](const std::string& path) {
        if (auto done = self ? self->Take(url) : nullptr) done->OnComplete(path);
    };
    listener.failed = [self, url](const std::string& message) {
        if (auto done = self ? self->Take(url) : nullptr) done->OnError(message);
    };
    if (!Net::Files().Start(url, savePath, std::move(listener)))
        if (auto refused = Take(url)) refused->OnError("the file can't be fetched to " + savePath);
}

namespace {
// Combines several loads into one. `done` is called when all of them have succeeded.
struct Group {
    size_t count, finished = 0;
    std::vector<std::string> results;
    Progress progress;
    ListDone done;
    Group(size_t n, Progress p, ListDone d) : count(n), results(n), progress(std::move(p)), done(std::move(d)) {}
    void Finish(size_t index, const std::string& result) {
        results[index] = result;
        progress(float(++finished) / float(count));
        if (finished == count) done(results);
    }
};
}  // namespace

void LoadManager::LoadFromWeb(const std::vector<std::string>& urls, const std::vector<std::string>& savePaths, Progress progressCb, ListDone callback, TextDone errCb) {
    if (urls.size() != savePaths.size()) throw std::invalid_argument("LoadFromWeb url.Length!=savePath.Length!");
    auto group = std::make_shared<Group>(urls.size(), progressCb, std::move(callback));
    for (size_t i = 0; i < urls.size(); ++i) {
        Progress part{this, [group](float p) { group->progress((float(group->finished) + p) / float(group->count)); }};
        TextDone done{this, [group, i](const std::string& path) { group->Finish(i, path); }};
        LoadFromWeb(urls[i], savePaths[i], part, done, errCb);
    }
}

void LoadManager::StopLoadFromWeb(const std::string& url) {
    Net::Files().Stop(url);
    Take(url);
}
void LoadManager::StopLoadFromWeb(const std::vector<std::string>& urls) {
    for (const auto& url : urls) StopLoadFromWeb(url);
}

void LoadManager::LoadFromLocal(const std::string& path, eAssetType type, Progress progressCb, TextDone cb, TextDone errorCb) {
    Log::Info("{}", path);
    LocalLoadHelper::inst()->StartLoad(path, type, std::move(cb), std::move(progressCb), std::move(errorCb));
}
void LoadManager::LoadFromLocal(const std::vector<std::string>& paths, const std::vector<eAssetType>& types, Progress progressCb, ListDone cb, TextDone errorCb) {
    auto group = std::make_shared<Group>(paths.size(), std::move(progressCb), std::move(cb));
    for (size_t i = 0; i < paths.size(); ++i)
        LoadFromLocal(paths[i], types.at(i), {}, {this, [group, i](const std::string& bytes) { group->Finish(i, bytes); }}, errorCb);
}
void LoadManager::StopLoadFromLocal(const std::string& path) { LocalLoadHelper::inst()->StopLocalLoad(path); }
void LoadManager::StopLoadFromLocal(const std::vector<std::string>& paths) {
    for (const auto& path : paths) StopLoadFromLocal(path);
}

void LoadManager::Dispose() {
    Net::Files().StopAll();
    allWebReqs.clear();
}

void UpdateFile::UpdateLocalFile(TextDone callback, Progress progressCb, TextDone errCb) {
    if (!std::filesystem::exists(localPath)) Log::Info("not found!!!!");
    std::string from = webPath;
    TextDone done{loadMgr.Get(), [from, callback](const std::string& path) {
                      Log::Info("文件已更新：{}--更新到{}", from, path);
                      callback(path);
                  }};
    loadMgr->LoadFromWeb(webPath, localPath, std::move(progressCb), done, std::move(errCb));
}

}  // namespace CFramework
