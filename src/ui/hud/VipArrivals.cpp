#include "ui/hud/VipArrivals.h"

#include "core/EvtDispatcher.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "engine/time/Clock.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorldCamera.h"
#include "ui/pieces/VipNodeCom.h"
#include "world/production/TreasureCasesCom.h"

VipArrivals::VipArrivals(GameObject& column) {
    auto invite = [&](const char* name, EVipType type) {
        auto* node = Need<VipNodeCom>(&column, name);
        node->Init(type);
        node->OnGone = {this, [this, type] {
                            if (rest_.contains(type)) ResetVipTime(type);
                        }};
        return node;
    };
    ship_ = invite("VIPBtn", EVipType::VipShip);
    chest_ = invite("ChestVIP", EVipType::Chest);
    Need<Button>(chest_->Object())->OnClick().Add({this, &VipArrivals::ShowTreasure});
    helicopter_ = invite("HelicopterVIP", EVipType::Helicopter);
    rest_ = {{EVipType::VipShip, 30.0f}, {EVipType::Chest, Random::Shared().Range(60.0f, 80.0f)}};
    EvtDispatcher::AddListener(Events::OnShowHelicopter, {this, [this] {
                                                              if (helicopter_->CanCome()) helicopter_->Active(VipActiveTime);
                                                          }});
}

// The chest rides on a belt and is opened there, so move the camera to it.
void VipArrivals::ShowTreasure() {
    if (auto* treasure = Scenes::FindFirst<TreasureCasesCom>()) Service<IWorldCamera>().GoTo(treasure->Object()->Position());
}

void VipArrivals::ResetVipTime(EVipType type) { rest_[type] = Random::Shared().Range(90.0f, 90.1f); }

bool VipArrivals::IsShown(EVipType type) const {
    for (const Ref<VipNodeCom>& node : {ship_, chest_, helicopter_})
        if (node && node->vipType() == type) return node->IsShown();
    return false;
}

void VipArrivals::Step() {
    if (!Service<ITutorials>().HasFinishVipAdTutorial()) return;
    for (const Ref<VipNodeCom>& node : {ship_, chest_}) {
        if (!node || node->IsShown()) continue;
        float& rest = rest_[node->vipType()];
        rest -= Clock::Delta();
        if (rest < 0 && node->CanCome()) Announce(*node);
    }
}

void VipArrivals::Announce(VipNodeCom& node) {
    node.Active(VipActiveTime);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {node.vipType()});
}
