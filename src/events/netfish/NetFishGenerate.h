#pragma once
// Sends fish past the net and reuses them when their path ends. Between rounds there are fewer fish than in a round. In the rush at a
// round's end, new fish come twice as often and swim faster.
#include "core/TimeCounter.h"
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishManagerCom.h"

class NetFishGenerate : public Component {
    REFLECTED
public:
    // Calls `onCaught` for each fish that the net catches.
    void Initialize(Callback<void(NetFishCom&)> onCaught);
    void OnGameStateChanged(NetFishManagerCom::NetFishState state);
    void Pause(bool pause);
    const std::vector<NetFishCom*>& UsingFish() const { return _usingFish; }  // fish that swim past the net or fly to the pool
    void Update() override;
    void LateUpdate() override;

private:
    using State = NetFishManagerCom::NetFishState;
    static constexpr int InitialFishCount = 8;
    static constexpr float FishGenerateGapBase = 1.2f;  // seconds between two fish in a round before any upgrade
    NetFishCom& GetFish(const NetFishingFishModel& fishModel);
    void GenerateFish(const NetFishingFishModel& fishModel, float initialX);
    float InitialPositionX() const;  // x where new fish begin
    Vector3 GetGeneratePosition(float initialX) const;
    void OnFishMoveEnd(NetFishCom& fish);

    std::vector<Ref<NetFishCom>> originalFishList;  // one fish to copy for each species, named after the species
    Ref<GameObject> generatePoints;
    Callback<void(NetFishCom&)> onCaught_;
    UnusedFish _recycledFish;
    std::vector<NetFishCom*> _usingFish;
    TimeCounter _fishGenerateGap{FishGenerateGapBase, 0};
    float _idleStateSpeed = 0.33f;
    bool _pause = false;
};
