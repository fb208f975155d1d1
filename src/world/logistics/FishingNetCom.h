#pragma once
// A net that trails behind whatever tows it, and a school of fish for it to catch. Once it is open, every fish that touches it flies in.
// Each wharf has one behind its ship, which nobody opens today.
#include "core/BaseFSMCom.h"
#include "engine/physics/Collider.h"

class ObjectHeap;

// Fish around a place. One that was caught can come back.
class FishController : public Component {
    REFLECTED
public:
    void Init(int id);
    int Id() const { return id_; }
    void OnClearCatchedFish(const EventArgs& args);  // [fish]

private:
    int id_ = 0;
    bool isFake_ = false;  // only to be looked at: closer together, and no net catches them
    std::vector<float> sizes_{1};
    Vector3 middle_{-0.74f, -5.21f, 0.8f};
};

class FishingNetCom : public Component {
    REFLECTED
public:
    void ShowNet(bool open);  // it swings out first, and then catches
    GameObject* CatchedFish();  // holds the fish on their way in
    void OnAddFish();         // one more in the pile; as long as that has room, a fish comes flying
    const ObjectHeap& Heap() const { return *heap_; }
    Vector3 ColliderCenter() const { return colliderCenter_; }  // where caught fish fly, within what holds them
    void SetColliderCenter(Vector3 center) { colliderCenter_ = center; }

    void Awake() override;
    void Update() override;
    void OnTriggerEnter(Collider& who) override;
    FishingNetCom();
    ~FishingNetCom() override;

private:
    Ref<GameObject> target_, net_, catch_, heapRoot_;
    std::unique_ptr<ObjectHeap> heap_;
    float distance_ = 1, height_ = 0;
    Vector3 colliderCenter_{0.291f, -3.107f, -4.553f};
};

// A single fish: it rises from below, swims, and is caught.
class FishCom : public BaseFSMCom {
    REFLECTED
public:
    void Init();  // takes one of its looks, and rises
    void SwimUp();
    void ChangeIdleState();
    void ChangeCatchedState(FishingNetCom& net);
    void OnClearCatchedFish();  // asks its school to take it back
    void SpeedLv1() { SetSpeed(false, false); }  // how fast it beats its tail
    void SpeedLv2() { SetSpeed(true, false); }
    void SpeedLv3() { SetSpeed(false, true); }

private:
    void SetSpeed(bool lv2, bool lv3);
};
