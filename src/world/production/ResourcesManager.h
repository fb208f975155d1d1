#pragma once
// The crate factory, and the templates of world objects. A crate is a root of its own with a look from a pool; who is done with one
// gives it back here. It also lets coins fly for everybody who earns something.
#include <map>

#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "framework/IMgr.h"

class CasesCom;
class EventArgs;
class Template;

class ResourcesManager : public IMgr {
public:
    explicit ResourcesManager(IMgr* assetMgr) : assetMgr_(assetMgr) {}

    // A new crate, in the active scene.
    CasesCom* GetPrefab(SeafoodType seafood, ProcessType process, bool isCovered);
    GameObject* GetPrefabTrans(SeafoodType seafood, ProcessType process, bool isCovered);  // a look alone
    void ReleasePrefab(CasesCom* cases);                      // treasure crates stay

    const Template* GetPrefab(eAssetType type, const std::string& name);
    void AddMultiCoinEffect(Vector3 pos, const std::string& text, bool isCrit, const std::string& suffix);
    void Release(GameObject* trans);  // waits, inactive, through changes of scene

    void Init() override;
    bool IsInited() override { return isInited_; }
    bool CanSkip() override { return true; }
    void Refresh() { templates_.clear(); }
    void Dispose() override;
    const char* FullName() const override { return "ResourcesManager"; }

private:
    GameObject* PoolNode();
    void Listen();
    void OnMultiCoin(const EventArgs& args);
    Ref<IMgr> assetMgr_;
    Ref<GameObject> poolNode_;
    std::map<std::string, const Template*> templates_;
    bool isInited_ = false;
};
