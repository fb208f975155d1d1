#pragma once
// A net that is towed, and a school of fish that it can catch. Every fish that touches the open net flies into it. The game uses neither
// today: nothing opens the nets behind the ships, and no scene has a school.
#include "core/BaseFSMCom.h"
#include "engine/physics/Collider.h"

class ObjectHeap;

// A school of fish around a place. OnClearCatchedFish() moves a fish to a new position in it.
class FishController : public Component {
    REFLECTED
public:
    void Init(int id);
    int Id() const { return id_; }
    void OnClearCatchedFish(const EventArgs& args);

private:
    int id_ = 0;
    bool isFake_ = false;  // decoration only: the fish are closer together, and nets don't catch them
    std::vector<float> sizes_{1};
    Vector3 middle_{-0.74f, -5.21f, 0.8f};
};

class FishingNetCom : public Component {
    REFLECTED
public:
    void ShowNet(bool open);  // the net first swings out, then it catches
    GameObject* CatchedFish();  // parent of the fish that fly into the net
    void OnAddFish();           // adds a fish to the heap; a fish flies in only while the heap has space
    const ObjectHeap& Heap() const { return *heap_; }
    Vector3 ColliderCenter() const { return colliderCenter_; }  // where caught fish fly to, local to CatchedFish()
    void SetColliderCenter(Vector3 center) { colliderCenter_ = center; }

    void Awake() override;
    void Update() override;
    void OnTriggerEnter(Collider& other) override;
    FishingNetCom();
    ~FishingNetCom() override;

private:
    Ref<GameObject> target_, net_, catch_, heapRoot_;
    std::unique_ptr<ObjectHeap> heap_;
    float distance_ = 1, height_ = 0;
    Vector3 colliderCenter_{0.291f, -3.107f, -4.553f};
};

// A single fish. It rises from below, swims, and can be caught.
class FishCom : public BaseFSMCom {
    REFLECTED
public:
    void Init();  // shows one of its models at random, and rises
    void SwimUp();
    void ChangeIdleState();
    void ChangeCatchedState(FishingNetCom& net);
    void OnClearCatchedFish();                   // moves the fish to a new position in its school
    void SpeedLv1() { SetSpeed(false, false); }  // SpeedLv1() to SpeedLv3(): how fast the tail beats
    void SpeedLv2() { SetSpeed(true, false); }
    void SpeedLv3() { SetSpeed(false, true); }

private:
    void SetSpeed(bool lv2, bool lv3);
};
