#pragma once
// A fish of the net fishing world. It swims once along the net's water, or flies out of the net, or wanders about in the pool. Pearls
// have no fins: they drift and bob.
#include <deque>
#include <map>

#include "events/netfish/NetFishingModels.h"
#include "events/shared/NetFishBaseCom.h"

class ClipPlayer;

class NetFishCom : public NetFishBaseCom {
    REFLECTED
public:
    static constexpr float PathValue = 63.5f;  // the x at which its way ends
    static constexpr float BaseSpeed = 5;

    Signal<NetFishCom&> OnMoveOver;      // it isn't needed in the water any more
    Signal<NetFishCom&> onTriggerEnter;  // the net has it, once on each way

    virtual void Initialize(const NetFishingFishModel& fishModel);
    // Swims from this x on, at the pace that it was given before. The line is where fish begin.
    virtual void Play(float offset, float lineX);
    virtual void Pause(bool state);      // wherever it is on its way
    void SetSpeed(float targetSpeed) { _rewardSpeed = targetSpeed; }
    static float SecondsFrom(float offset, float lineX, float speed);

    void Fly(std::vector<Vector3> way, float seconds, Callback<void()> onArrival);
    void OnCaught();                     // it stops where it is, and isn't caught again
    void Reset();                        // out of sight, ready for another way
    // Beside its pattern, which has the name of the species in whatever letters. Throws when there is none.
    static NetFishCom& CopyOf(const std::vector<Ref<NetFishCom>>& patterns, const NetFishingFishModel& species);
    const NetFishingFishModel& GetFishModel() const { return *_fishModel; }
    int Id() const { return _fishModel->Id(); }
    bool BigFish() const { return _fishModel->BigFish(); }
    float OriginalSpeed() const { return _fishModel->Speed(); }

    void OnTriggerEnter(Collider& other) override;

private:
    Ref<ClipPlayer> fishAnimation;       // may be absent
    const NetFishingFishModel* _fishModel = nullptr;
    bool _caught = false;
    float _rewardSpeed = 1;
    Tween move_;
};

// Those that wait until one of their kind is needed again.
class RestingFish {
public:
    NetFishCom* Take(const NetFishingFishModel& species);  // who has waited longest; or none
    void Put(NetFishCom& fish) { bySpecies_[fish.Id()].push_back(&fish); }

private:
    std::map<int, std::deque<NetFishCom*>> bySpecies_;
};

class NetFishPearlCom : public NetFishCom {
    REFLECTED
public:
    void Initialize(const NetFishingFishModel& fishModel) override;
    void Play(float offset, float lineX) override;
    void Pause(bool state) override;
    void OnDisable() override;

private:
    std::vector<Ref<GameObject>> meshes;  // its looks; chance picks one
    Tween bob_;
};
