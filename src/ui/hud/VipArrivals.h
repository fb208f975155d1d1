#pragma once
// Decides when VIPs with gifts come to the harbour: a ship and a chest from time to time, and a helicopter on Events::OnShowHelicopter. The
// world is notified with OnShowAdRewardGameObject when the ship or the chest comes, and with OnADFinish when any of them leaves.
#include <map>

#include "engine/scene/Object.h"
#include "ui/pieces/EVipType.h"

class VipNodeCom;

class VipArrivals : public Tracked {
public:
    static constexpr float VipActiveTime = 180;
    explicit VipArrivals(GameObject& column);
    void Step();                                             // call it each frame
    void ResetVipTime(EVipType type);                        // starts the pause after a VIP has left
    VipNodeCom* vipShipNode() const { return ship_.Get(); }  // for the VIP's tutorial, which shows this button
    bool IsShown(EVipType type) const;

private:
    void ShowTreasure();
    void Announce(VipNodeCom& node);
    Ref<VipNodeCom> ship_, chest_, helicopter_;
    std::map<EVipType, float> rest_;  // seconds until the ship or the chest can come
};
