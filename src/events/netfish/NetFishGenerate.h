#pragma once
// Sends fish past the net, from one side of the water to the other, and keeps those that have arrived for the next time. While a round
// rests it sends a few, in the rush at a round's end twice as many, at twice the pace.
#include "core/TimeCounter.h"
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishManagerCom.h"

class NetFishGenerate : public Component {
    REFLECTED
public:
    // Those that the net has got are handed on.
    void Initialize(Callback<void(NetFishCom&)> onCaught);
    void OnGameStateChanged(NetFishManagerCom::NetFishState state);
    void Pause(bool pause);
    const std::vector<NetFishCom*>& UsingFish() const { return _usingFish; }  // swimming, or on their way to the pool
    void Update() override;

private:
    using State = NetFishManagerCom::NetFishState;
    static constexpr int InitialFishCount = 8;
    static constexpr float FishGenerateGapBase = 1.2f;  // seconds between two, before any upgrade
    NetFishCom& GetFish(const NetFishingFishModel& fishModel);
    void GenerateFish(const NetFishingFishModel& fishModel, float initialX);
    float InitialPositionX() const;  // where fish begin
    Vector3 GetGeneratePosition(float initialX) const;
    void OnFishMoveEnd(NetFishCom& fish);

    std::vector<Ref<NetFishCom>> originalFishList;  // one for each species, named after it
    Ref<GameObject> generatePoints;
    Callback<void(NetFishCom&)> onCaught_;
    RestingFish _recycledFish;
    std::vector<NetFishCom*> _usingFish;
    TimeCounter _fishGenerateGap{FishGenerateGapBase, 0};
    float _idleStateSpeed = 0.33f;
    bool _pause = false;
};
