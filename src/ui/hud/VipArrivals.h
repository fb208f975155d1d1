#pragma once
// Announces who comes to the harbour with a gift: a ship and a chest from time to time, a helicopter when it says so. The world
// hears of it by OnShowAdRewardGameObject, and that they leave by OnADFinish.
#include <map>

#include "engine/scene/Object.h"
#include "ui/pieces/EVipType.h"

class VipNodeCom;

class VipArrivals : public Tracked {
public:
    static constexpr float VipActiveTime = 180;
    explicit VipArrivals(GameObject& column);
    void Step();  // each frame
    void ResetVipTime(EVipType type);  // he has gone, and rests
    VipNodeCom* vipShipNode() const { return ship_.Get(); }  // tutorials point at it
    bool IsShown(EVipType type) const;

private:
    void ShowTreasure();
    void Announce(VipNodeCom& node);
    Ref<VipNodeCom> ship_, chest_, helicopter_;
    std::map<EVipType, float> rest_;  // seconds until he may come again
};
