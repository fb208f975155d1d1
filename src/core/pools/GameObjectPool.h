#pragma once
// Objects from one template or copies of one object, all with the pool's name, kept for reuse. Despawn() ends the tweens, routines and
// timed callbacks of an object and of all below it. Objects in use are never handed out again: a full pool makes more of them, and destroys
// the surplus when they are returned.
#include <memory>
#include <string>
#include <vector>

#include "core/MonoSingleton.h"
#include "engine/scene/Object.h"

class Template;

class GameObjectPool {
public:
    GameObjectPool(std::string n, const Template* p, int m) : name(std::move(n)), prefab(p), max(m) {}
    GameObjectPool(std::string n, GameObject* p, int m) : name(std::move(n)), original(p), max(m) {}
    const std::string& GetName() const { return name; }
    GameObject* Spawn();
    void Despawn(GameObject* t, bool forceToPoolNode);
    bool HasSpawned(const GameObject* t) const;
    void Dispose();

private:
    GameObject* Make();
    std::string name;
    const Template* prefab = nullptr;
    Ref<GameObject> original;
    int max;  // when more objects exist, returned ones are destroyed; -1: no limit
    std::vector<Ref<GameObject>> cachedObjects, usingObjects, spawnedObjects;
};

namespace CFramework {

// All pools by name. An object returns to the pool that has the object's name, so don't rename it. A change of scene disposes of all pools.
class PoolManager : public Singleton<PoolManager> {
public:
    void AddPool(const std::string& name, const Template* prefab, int max = -1);
    void AddPool(const std::string& name, GameObject* original, int max = -1);
    bool HasPool(std::string_view name) const;
    GameObjectPool* GetPool(std::string_view name);
    GameObject* Spawn(std::string_view name);
    void Despawn(GameObject* t, bool forceToPoolNode = false);
    bool HasSpawned(const GameObject* t) const;
    void Dispose(std::string_view name);
    void Dispose();
    // The parent of objects that are returned with forceToPoolNode.
    void SetPoolNode(GameObject* node) { poolNode = node; }
    GameObject* PoolNode() const { return poolNode.Get(); }

private:
    template <class P>
    void Add(const std::string& name, P prefab, int max);
    std::vector<std::unique_ptr<GameObjectPool>> pools;
    Ref<GameObject> poolNode;
};

// Takes objects from the pool of one template, which it finds by kind and name.
class GamePool {
public:
    GamePool(std::string kind, std::string name);
    GameObject* Get(GameObject* parent, Vector3 pos, const std::function<void(GameObject*)>& onResetCb = nullptr);
    static void Unspawn(GameObject* t, std::string_view n);
    void Dispose(bool destroyPool);

private:
    std::string prefabName;
    const Template* prefabGo;
    std::vector<Ref<GameObject>> gos;
};

}  // namespace CFramework
