#pragma once
// A net that trails behind whatever tows it, and a school of fish for it to catch. Once it is open, every fish that touches it flies in.
// No place holds one today.
#include "core/BaseFSMCom.h"
#include "engine/physics/Collider.h"

class ObjectHeap;

// Fish around a place. One that was caught can come back.
class FishController : public Component {
    LISTED
public:
    void Init(int id);
    int Id() const { return id_; }
    void OnClearCatchedFish(const EventArgs& args);  // [fish]

private:
    int id_ = 0, most_ = 100;
    bool isFake_ = false;  // only to be looked at: closer together, and no net catches them
    std::vector<float> sizes_{1};
    Vector3 middle_{-0.74f, -5.21f, 0.8f};
};

class FishingNetCom : public Component {
    LISTED
public:
    void ShowNet(bool open);  // it swings out first, and then catches
    GameObject* CatchedFish();  // holds the fish on their way in
    void OnAddFish();         // one more in the pile; as long as that has room, a fish comes flying
    const ObjectHeap& Heap() const { return *heap_; }

    void Start() override;
    void Update() override;
    void OnTriggerEnter(Collider& who) override;
    FishingNetCom();
    ~FishingNetCom() override;

private:
    Ref<GameObject> target_, net_, catch_, pile_;
    std::unique_ptr<ObjectHeap> heap_;
    float distance_ = 1, height_ = 0;
};

// A single fish: it rises from below, swims, and is caught.
class FishCom : public BaseFSMCom {
    LISTED
public:
    void Init() { SwimUp(); }
    void SwimUp();
    void ChangeIdleState();
    void ChangeCatchedState(FishingNetCom& net);
    void OnClearCatchedFish();  // asks its school to take it back
};
