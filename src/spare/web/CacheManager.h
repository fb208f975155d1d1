#pragma once
// Reads the asset bundles of a scene while the scene loads, one at a time, and reports the progress.
#include "core/PathUtils.h"
#include "framework/assets/AssetManager.h"
#include "framework/assets/ICacheManager.h"

struct CachedAssetBundle {
    CachedAssetBundle(eAssetType t, std::string n) : name(std::move(n)), path(PathUtils::GetResourceLocalPath(t, name)), type(t) {}
    std::string name, path, data;
    eAssetType type;
    bool loaded = false;
};

namespace CFramework {

class CacheManager : public ICacheManager {
public:
    explicit CacheManager(IAssetManager* _assetMgr) : assetMgr(_assetMgr) {}
    void PreLoadAssetBundle(const Resources& resources) override;
    const std::string* GetResource(const std::string& name) override;
    void UnLoadResource(const std::string& name) override;
    bool IsLoadingAsset() override { return isLoadingAsset; }
    float GetLoadingProgress() override { return loadingProgress; }
    void UnLoadCurrentSceneRes() { currentSceneCachedObjects.clear(); }
    void Init() override {}
    bool IsInited() override { return assetMgr && assetMgr->IsInited(); }
    bool CanSkip() override { return false; }
    void Dispose() override { UnLoadCurrentSceneRes(); }
    const char* FullName() const override { return "CFramework.CacheManager"; }

private:
    using Entry = std::shared_ptr<CachedAssetBundle>;
    void OnUpdate();
    void Finish(const Entry& entry);
    Ref<IAssetManager> assetMgr;
    bool isLoadingAsset = false;
    float loadingProgress = 0;
    Entry loadingAsset;
    std::vector<Entry> loadingList, currentSceneCachedObjects;
};

}  // namespace CFramework
