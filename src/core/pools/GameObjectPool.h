#pragma once
// Instances of one template under one name, kept for reuse. An instance that was given back has no past: its tweens, waits and
// timed callbacks end, and those of all below it. One in use is never handed out again: a bounded pool that is full makes more,
// and destroys the surplus when it is given back.
#include <memory>
#include <string>
#include <vector>

#include "core/MonoSingleton.h"
#include "engine/scene/Object.h"

class Template;

class GameObjectPool {
public:
    // A template, or a living object to copy.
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
    int max;  // kept at once; -1: no bound
    std::vector<Ref<GameObject>> cachedObjects, usingObjects, spawnedObjects;
};

namespace CFramework {

// All pools by name. Objects find their way back by their own name. Disposed at every change of scene.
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
    // Where objects that are given back with force wait.
    void SetPoolNode(GameObject* node) { poolNode = node; }
    GameObject* PoolNode() const { return poolNode.Get(); }

private:
    template <class P>
    void Add(const std::string& name, P prefab, int max);
    std::vector<std::unique_ptr<GameObjectPool>> pools;
    Ref<GameObject> poolNode;
};

// Draws from the pool of one template, which it loads by name.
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
