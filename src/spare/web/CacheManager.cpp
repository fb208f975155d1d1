#include "spare/web/CacheManager.h"

#include "core/SupportBehavior.h"

namespace CFramework {

void CacheManager::PreLoadAssetBundle(const Resources& resources) {
    for (const auto& [type, names] : resources)
        for (const std::string& name : names) {
            loadingList.push_back(std::make_shared<CachedAssetBundle>(type, name));
            currentSceneCachedObjects.push_back(loadingList.back());
        }
    if (std::exchange(isLoadingAsset, true)) return;
    SupportBehavior::AddUpdateAction({this, &CacheManager::OnUpdate});
}

void CacheManager::OnUpdate() {
    if (loadingList.empty()) {
        isLoadingAsset = false;
        return;
    }
    if (loadingAsset) return;
    Entry entry = loadingAsset = loadingList.front();
    Log::Info("StartLoad");
    // A bundle that can't be read counts as finished, so that the scene opens without it.
    TextDone done{this, [this, entry](const std::string& bytes) {
                      entry->data = bytes;
                      entry->loaded = true;
                      Finish(entry);
                  }};
    TextDone failed{this, [this, entry](const std::string& error) {
                        Log::Error("LoadError!{}", error);
                        Finish(entry);
                    }};
    std::string file = entry->name.ends_with(".ab") ? entry->name : entry->name + ".ab";
    assetMgr->LoadBundle(PathUtils::GetResourceLocalPath(eAssetType::AssetBundle, file), done, failed);
}

void CacheManager::Finish(const Entry& entry) {
    Log::Info("StartFinished");
    std::erase(loadingList, entry);
    loadingAsset.reset();
    size_t count = currentSceneCachedObjects.size();
    loadingProgress = count ? float(count - std::min(count, loadingList.size())) / float(count) : 1;
}

const std::string* CacheManager::GetResource(const std::string& name) {
    for (const Entry& entry : currentSceneCachedObjects)
        if (entry->name == name && entry->loaded) return &entry->data;
    return nullptr;
}
void CacheManager::UnLoadResource(const std::string& name) {
    std::erase_if(currentSceneCachedObjects, [&](const Entry& entry) { return entry->name == name; });
}

}  // namespace CFramework
