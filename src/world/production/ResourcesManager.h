#pragma once
// The templates of world objects, and the place where pooled ones wait.
#include "engine/scene/Object.h"
#include "framework/IMgr.h"

class ResourcesManager : public IMgr {
public:
    explicit ResourcesManager(IMgr* assetMgr) : assetMgr_(assetMgr) {}
    void Release(GameObject* trans);  // waits, inactive, through changes of scene
    void Init() override;
    bool IsInited() override { return isInited_; }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "ResourcesManager"; }

private:
    GameObject* PoolNode();
    Ref<IMgr> assetMgr_;
    Ref<GameObject> poolNode_;
    bool isInited_ = false;
};
