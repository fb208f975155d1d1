#pragma once
// Makes and releases crates, and loads templates. A crate is a root object with a look from a pool; return it to ReleasePrefab() after use.
// ResourcesManager also shows a burst of coins for each Events::AddMultiCoinEffect.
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

    // Makes a crate in the active scene. Null if the seafood or the processing step doesn't exist.
    CasesCom* GetPrefab(SeafoodType seafood, ProcessType process, bool isCovered);
    GameObject* GetPrefabTrans(SeafoodType seafood, ProcessType process, bool isCovered);  // only the look of a crate
    void ReleasePrefab(CasesCom* cases);                      // has no effect on treasure crates

    const Template* GetPrefab(eAssetType type, const std::string& name);
    void AddMultiCoinEffect(Vector3 pos, const std::string& text, bool isCrit, const std::string& suffix);
    void Release(GameObject* trans);  // stores the object inactive, and keeps it when the scene changes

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
