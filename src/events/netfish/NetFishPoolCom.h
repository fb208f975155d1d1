#pragma once
// The pool where the catch of a round spends its holiday. Large fish have places of their own, small ones wander about; who finds
// no room dives, and was counted all the same.
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishManagerCom.h"

class NetFishPoolCom : public Component {
    REFLECTED
public:
    static constexpr int MaxFishCount = 10;  // small ones, and one more

    void SetPoolLv(int lv);                  // from 0
    void OnGameStateChanged(NetFishManagerCom::NetFishState state) { _isOpen |= state == NetFishManagerCom::NetFishState::Playing; }
    void AddFish(NetFishCom& fish);          // it has flown here, and swims past the net again some time
    void Reset();                            // empties it until the next round
    Vector3 GetPoolPosition() const { return realPoolPosition->Position(); }
    const std::vector<NetFishCom*>& UsingFish() const { return _usingFish; }  // on show

private:
    NetFishCom& Take(const NetFishingFishModel& fishModel);
    void Rest(NetFishCom& fish);
    // From where that one has come down; false: there is no room.
    bool Settle(NetFishCom& fish, const GameObject& flown);
    std::vector<Ref<GameObject>> meshes, bigFishParentTransforms, targetPositionRoot;  // one for each level
    std::vector<Ref<NetFishCom>> originalFish;                                         // one for each species, named after it
    Ref<GameObject> realPoolPosition;
    RestingFish _netFishRestore;
    std::vector<NetFishCom*> _usingFish;
    int _lv = 0, _currentLittleFish = 0;
    bool _isOpen = false;
};
