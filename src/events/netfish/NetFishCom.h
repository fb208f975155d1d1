#pragma once
// A fish in the world of net fishing. It swims past the net once, flies from the net to the pool, or is shown in the pool. NetFishPearlCom
// is a pearl, which drifts and bobs.
#include <deque>
#include <map>

#include "events/netfish/NetFishingModels.h"
#include "events/shared/NetFishBaseCom.h"

class ClipPlayer;

class NetFishCom : public NetFishBaseCom {
    REFLECTED
public:
    static constexpr float PathValue = 63.5f;  // x where the path past the net ends
    static constexpr float BaseSpeed = 5;

    Signal<NetFishCom&> OnMoveOver;      // the fish swam past the net or reached the pool: reuse it
    Signal<NetFishCom&> onTriggerEnter;  // the net has caught the fish; triggers at most once until Reset()

    virtual void Initialize(const NetFishingFishModel& fishModel);
    // The fish swims from x = `offset`, where it is now, to x = PathValue. `lineX` is the x where the path past the net begins. Call
    // SetSpeed() first: it sets a factor for the speed of the species.
    virtual void Play(float offset, float lineX);
    virtual void Pause(bool state);  // true stops the fish, whether it swims or flies; false continues
    void SetSpeed(float targetSpeed) { _rewardSpeed = targetSpeed; }
    static float SecondsFrom(float offset, float lineX, float speed);

    void Fly(std::vector<Vector3> way, float seconds, Callback<void()> onArrival);
    void OnCaught();  // stops the fish; it can't be caught again until Reset()
    void Reset();     // hides the fish and prepares it for another path
    // Copies the pattern whose name matches the species, ignoring case, and puts the copy beside it. Throws if there is no such pattern.
    static NetFishCom& CopyOf(const std::vector<Ref<NetFishCom>>& patterns, const NetFishingFishModel& species);
    const NetFishingFishModel& GetFishModel() const { return *_fishModel; }
    int Id() const { return _fishModel->Id(); }
    bool BigFish() const { return _fishModel->BigFish(); }
    float OriginalSpeed() const { return _fishModel->Speed(); }

    void OnTriggerEnter(Collider& other) override;

private:
    Ref<ClipPlayer> fishAnimation;  // may be null
    const NetFishingFishModel* _fishModel = nullptr;
    bool _caught = false;
    float _rewardSpeed = 1;
    Tween move_;
};

// Hidden fish that wait until their species is needed again.
class UnusedFish {
public:
    NetFishCom* Take(const NetFishingFishModel& species);  // the hidden fish of this species that has waited longest, or null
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
    std::vector<Ref<GameObject>> meshes;  // its looks; Initialize() chooses one at random
    Tween bob_;
};
