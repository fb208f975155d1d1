#pragma once
// Shows visual effects by name. They come from pools; a template is read when it is first used.
#include "framework/assets/AssetManager.h"

namespace CFramework {

class IEffectManager : public IMgr {
public:
    // Null if there is no such effect.
    virtual GameObject* CreateEffect(const std::string& name, Vector3 position, bool autoDestroy, float duration) = 0;
    virtual void DestroyEffect(GameObject* object) = 0;
    void ShowUnlock(Vector3 place, float size);  // sparkle for something new or better; size: scale of the effect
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
