#include "world/production/ResourcesManager.h"

#include "core/pools/GameObjectPool.h"
#include "engine/scene/Scene.h"

void ResourcesManager::Init() {
    if (std::exchange(isInited_, true)) return;
    Log::Info("Resource Manager Init");
    CFramework::PoolManager::inst().SetPoolNode(PoolNode());
}

GameObject* ResourcesManager::PoolNode() {
    if (!poolNode_) {
        poolNode_ = GameObject::Create("PoolNode");
        poolNode_->SetActive(false);
        Scenes::KeepAcrossScenes(*poolNode_);
    }
    return poolNode_.Get();
}

void ResourcesManager::Release(GameObject* trans) { trans->SetParent(PoolNode()); }
