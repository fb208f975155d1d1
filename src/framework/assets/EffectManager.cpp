#include "framework/assets/EffectManager.h"

#include "core/components/AutoDestroyCom.h"
#include "core/pools/GameObjectPool.h"

namespace CFramework {

GameObject* EffectManager::CreateEffect(const std::string& name, Vector3 position, bool autoDestroy, float duration) {
    PoolManager& pools = PoolManager::inst();
    if (!pools.HasPool(name)) {
        const Template* effect = assetMgr->LoadFromResource(eAssetType::Effect, name);
        if (!effect) {
            Log::Error("there is no effect '{}'", name);
            return nullptr;
        }
        pools.AddPool(name, effect);
    }
    GameObject* object = pools.Spawn(name);
    if (!object) return nullptr;
    object->SetPosition(position);
    if (autoDestroy) AutoDestroyCom::AutoDestroy(object, duration);
    return object;
}

void IEffectManager::ShowUnlock(Vector3 place, float size) {
    if (GameObject* sparkle = CreateEffect("UnlockEff", place, true, 2)) sparkle->SetLocalScale(Vector3(size));
}

void EffectManager::DestroyEffect(GameObject* object) {
    if (object && PoolManager::inst().HasPool(object->Name())) PoolManager::inst().Despawn(object);
}

void EffectManager::Dispose() { PoolManager::inst().Dispose(); }

}  // namespace CFramework
