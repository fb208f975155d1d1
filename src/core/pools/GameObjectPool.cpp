#include "core/pools/GameObjectPool.h"

#include "core/DebugMode.h"
#include "core/SupportBehavior.h"
#include "core/components/AutoDestroyCom.h"
#include "engine/assets/Template.h"
#include "engine/tween/Tween.h"

GameObject* GameObjectPool::Make() {
    GameObject* made = prefab ? prefab->Build() : original ? original->Clone() : nullptr;
    if (!made) return nullptr;
    made->SetName(name);
    for (auto* list : {&usingObjects, &spawnedObjects}) std::erase_if(*list, [](const Ref<GameObject>& o) { return !o; });
    spawnedObjects.push_back(made);
    return made;
}

GameObject* GameObjectPool::Spawn() {
    std::erase_if(cachedObjects, [](const Ref<GameObject>& o) { return !o; });
    GameObject* found = nullptr;
    if (!cachedObjects.empty()) {
        found = cachedObjects.front().Get();
        cachedObjects.erase(cachedObjects.begin());
    } else {
        found = Make();
    }
    if (!found) return nullptr;
    usingObjects.push_back(found);
    found->SetActive(true);
    return found;
}

static void StopActivityOf(GameObject& object) {
    Tweens::KillAll(&object, true);
    SupportBehavior::RemoveCallbacksOf(object);
    if (auto* countdown = object.Get<AutoDestroyCom>()) countdown->Destroy();
}

void GameObjectPool::Despawn(GameObject* t, bool forceToPoolNode) {
    auto rest = [&] {
        t->SetActive(false);
        if (GameObject* node = CFramework::PoolManager::inst().PoolNode(); forceToPoolNode && node) t->SetParent(node);
    };
    auto in = [&](std::vector<Ref<GameObject>>& list) { return std::find(list.begin(), list.end(), t); };
    if (auto used = in(usingObjects); used != usingObjects.end()) {
        usingObjects.erase(used);
        rest();
        StopActivityOf(*t);
        if (max != -1 && int(usingObjects.size() + cachedObjects.size()) >= max)
            t->Destroy();
        else
            cachedObjects.push_back(t);
    } else if (in(cachedObjects) != cachedObjects.end()) {
        rest();
        DebugLog("Despawn Double!");
    } else {
        Log::Error("No found in pool!");
    }
}

bool GameObjectPool::HasSpawned(const GameObject* t) const {
    return std::any_of(spawnedObjects.begin(), spawnedObjects.end(), [&](const Ref<GameObject>& o) { return t && o == t; });
}

void GameObjectPool::Dispose() {
    for (auto& object : std::exchange(spawnedObjects, {}))
        if (object) object->Destroy();
    cachedObjects.clear();
    usingObjects.clear();
}

namespace CFramework {
template <class P>
void PoolManager::Add(const std::string& name, P prefab, int max) {
    if (HasPool(name))
        Log::Error("Pool with same name!");
    else
        pools.push_back(std::make_unique<GameObjectPool>(name, prefab, max));
}
void PoolManager::AddPool(const std::string& name, const Template* prefab, int max) { Add(name, prefab, max); }
void PoolManager::AddPool(const std::string& name, GameObject* original, int max) { Add(name, original, max); }

static GameObjectPool* Named(const std::vector<std::unique_ptr<GameObjectPool>>& pools, std::string_view name) {
    for (const auto& pool : pools)
        if (pool->GetName() == name) return pool.get();
    return nullptr;
}
bool PoolManager::HasPool(std::string_view name) const { return Named(pools, name) != nullptr; }

GameObjectPool* PoolManager::GetPool(std::string_view name) {
    GameObjectPool* pool = Named(pools, name);
    if (!pool) Log::Error("No pool found!");
    return pool;
}

GameObject* PoolManager::Spawn(std::string_view name) {
    if (GameObjectPool* pool = Named(pools, name)) return pool->Spawn();
    Log::Error("You Must AddPool First!");
    return nullptr;
}

void PoolManager::Despawn(GameObject* t, bool forceToPoolNode) {
    if (!t || DataStatic::isSceneChange()) return;
    if (GameObjectPool* pool = Named(pools, t->Name())) {
        pool->Despawn(t, forceToPoolNode);
        return;
    }
    Log::Error("No pool found = {}", t->Name());
    t->Destroy();
}

bool PoolManager::HasSpawned(const GameObject* t) const {
    const GameObjectPool* pool = t ? Named(pools, t->Name()) : nullptr;
    return pool && pool->HasSpawned(t);
}

void PoolManager::Dispose(std::string_view name) {
    if (GameObjectPool* pool = Named(pools, name)) pool->Dispose();
}
void PoolManager::Dispose() {
    for (auto& pool : pools) pool->Dispose();
    pools.clear();
}

GamePool::GamePool(std::string kind, std::string name) : prefabName(std::move(name)), prefabGo(Templates::Find(kind, prefabName)) {
    PoolManager::inst().Dispose(prefabName);
}

GameObject* GamePool::Get(GameObject* parent, Vector3 pos, const std::function<void(GameObject*)>& onResetCb) {
    PoolManager& pools = PoolManager::inst();
    if (!pools.HasPool(prefabName)) pools.AddPool(prefabName, prefabGo);
    GameObject* object = pools.Spawn(prefabName);
    if (!object) return nullptr;
    gos.push_back(object);
    object->SetParent(parent);
    object->SetLocalPosition(pos);
    object->SetLocalScale({1, 1, 1});
    if (onResetCb) onResetCb(object);
    return object;
}

void GamePool::Unspawn(GameObject* t, std::string_view n) {
    if (PoolManager::inst().HasPool(n))
        PoolManager::inst().Despawn(t, false);
    else
        Log::Error("Not in pool!");
}

void GamePool::Dispose(bool destroyPool) {
    for (size_t i = gos.size(); i-- > 0;)
        if (gos[i]) gos[i]->Destroy();
    if (destroyPool) PoolManager::inst().Dispose(prefabName);
}
}  // namespace CFramework
