#pragma once
// The pool that shows the catch of a round. Large fish have fixed places, small ones wander about. Fish that find no space dive and
// disappear, but still count as caught.
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishManagerCom.h"

class NetFishPoolCom : public Component {
    REFLECTED
public:
    static constexpr int MaxFishCount = 10;  // the pool has space for MaxFishCount + 1 small fish

    void SetPoolLv(int lv);                  // from 0
    void OnGameStateChanged(NetFishManagerCom::NetFishState state) { _isOpen |= state == NetFishManagerCom::NetFishState::Playing; }
    // Shows a copy of the caught fish if the pool has space. Then triggers OnMoveOver, so that the fish itself can be reused.
    void AddFish(NetFishCom& fish);
    void Reset();  // empties the pool and closes it until the next round
    Vector3 GetPoolPosition() const { return realPoolPosition->Position(); }
    const std::vector<NetFishCom*>& UsingFish() const { return _usingFish; }  // visible in the pool

private:
    NetFishCom& Take(const NetFishingFishModel& fishModel);
    void Rest(NetFishCom& fish);
    // Shows `fish` in the pool. Its movement begins at the position of `flown`, the caught fish that it replaces. Returns false if the pool
    // has no space.
    bool ShowInPool(NetFishCom& fish, const GameObject& flown);
    std::vector<Ref<GameObject>> meshes, bigFishParentTransforms, targetPositionRoot;  // one for each level of the pool
    std::vector<Ref<NetFishCom>> originalFish;                                         // one fish to copy for each species, named after the species
    Ref<GameObject> realPoolPosition;
    UnusedFish _netFishRestore;
    std::vector<NetFishCom*> _usingFish;
    int _lv = 0, _currentLittleFish = 0;
    bool _isOpen = false;
};
