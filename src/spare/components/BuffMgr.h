#pragma once
// Timed effects: one of a class at a time, unless it may lie over another; a second one lengthens the first.
#include <memory>
#include <typeinfo>
#include <vector>

class BaseBuff {
public:
    virtual ~BaseBuff() = default;
    virtual void Start() {}
    virtual void Update() {}
    virtual void End() {}
    float duration = -1;  // seconds; -1: without end
    float startTime = 0;
    bool canOverlying = false;
    bool unTimeScaled = false;  // runs on the game clock, else on the enemy clock
};

class BuffMgr {
public:
    void AddBuff(std::shared_ptr<BaseBuff> b);
    template <class T>
    T* GetBuff() const {
        return static_cast<T*>(Find(typeid(T)));
    }
    template <class T>
    bool HasBuff() const {
        return Find(typeid(T)) != nullptr;
    }
    void Update();  // once a frame
    void StopAllBuff();

private:
    BaseBuff* Find(const std::type_info& type) const;
    std::vector<std::shared_ptr<BaseBuff>> allbuffs;
};
