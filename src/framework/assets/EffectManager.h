#pragma once
// Visual effects by name, from pools whose template is read on first use.
#include "framework/assets/AssetManager.h"

namespace CFramework {

class IEffectManager : public IMgr {
public:
    virtual GameObject* CreateEffect(const std::string& name, Vector3 position, bool autoDestroy, float duration) = 0;  // none when it is missing
    virtual void DestroyEffect(GameObject* object) = 0;
    void ShowUnlock(Vector3 place, float size);  // the sparkle over what was just won, so many times its own size
};

class EffectManager : public IEffectManager {
public:
    explicit EffectManager(IAssetManager* _assetMgr) : assetMgr(_assetMgr) {}
    GameObject* CreateEffect(const std::string& name, Vector3 position, bool autoDestroy, float duration) override;
    void DestroyEffect(GameObject* object) override;
    void Init() override {}
    bool IsInited() override { return assetMgr && assetMgr->IsInited(); }
    bool CanSkip() override { return false; }
    void Dispose() override;
    const char* FullName() const override { return "CFramework.EffectManager"; }

private:
    Ref<IAssetManager> assetMgr;
};

}  // namespace CFramework
