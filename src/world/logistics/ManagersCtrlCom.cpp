#include "world/logistics/ManagersCtrlCom.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/ManagerPeopleCom.h"

FIELDS_OF(ManagersCtrlCom, Component)

using M = eManagerType;
std::vector<ManagersCtrlCom::Group> ManagersCtrlCom::Groups() const {
    return {
        {"Carry", {M::Carry}},
        {"Transport", {M::Trans}},
        {"Order", {M::OrderCash, M::OrderStar, M::OrderCd}},
        {"Sell", {M::Selling}},
        {"RestaurantCarry", {M::RestaurantCarry}},
        {"Sailing", {M::SailingCaptain, M::SailingTerminator}},
    };
}

static void Settle(ManagerPeopleCom& figure, M type) {
    switch (type) {
        case M::Carry:
        case M::RestaurantWaiter:
        case M::RestaurantCarry: return figure.SetCanMove(true);
        case M::Trans:
        case M::OrderCash:
        case M::OrderStar:
        case M::OrderCd:
        case M::ChristmasOrderCash:
        case M::ChristmasOrderStar:
        case M::ChristmasOrderCd:
        case M::SailingCaptain:
        case M::SailingTerminator:
        case M::NetFishPearl:
        case M::NetFishLucky:
        case M::NetFishLines: return figure.SetAreaMove();
        case M::Click: return figure.SetCanShowAnim(false);
        default: return;
    }
}

void ManagersCtrlCom::InitManagers() {
    PlayerModel& player = *DataStatic::player();
    const std::vector<Group> groups = Groups();
    for (size_t g = 0; g < groups.size(); ++g) {
        const Group& group = groups[g];
        if (!group.root) continue;
        std::vector<ManagerModel*> managers;
        for (M type : group.types) ExpansionMethod::Add(managers, player.GetManagersByType(type));
        for (GameObject* post : Need<GameObject>(Object(), group.root)->Children()) groups_[g].push_back(Need<ManagerPeopleCom>(post));
        HideManagers(groups_[g], managers);
    }
    for (ManagerModel* manager : player.GetAllUnlockedManager()) OnUnlockManager({manager});
}

// Assigns each manager to a post, which shows them as soon as they are hired.
void ManagersCtrlCom::HideManagers(const Characters& peopleComs, const std::vector<ManagerModel*>& managers) {
    Vector4 area = AreaOf(*Object(), "AreaRoot"), limit = AreaOf(*Object(), "LimitAreaRoot");
    for (size_t i = 0; i < std::min(peopleComs.size(), managers.size()); ++i) {
        Settle(*peopleComs[i], managers[i]->Type());
        peopleComs[i]->InitArea(area);
        peopleComs[i]->InitLimitArea(limit);
        peopleComs[i]->Init(managers[i]);
    }
}

void ManagersCtrlCom::AddEvts() { EvtDispatcher::AddListener(Events::OnUnlockManager, {this, &ManagersCtrlCom::OnUnlockManager}); }

Vector4 ManagersCtrlCom::AreaOf(const GameObject& place, const char* name) {
    GameObject* root = place.Find(name);
    if (!root || root->ChildCount() == 0) {
        DebugLog("{} Null!!!", name);
        return {0, 0, 0, 0};
    }
    Vector3 first = root->Child(0)->Position();
    Vector4 area(first.x, first.z, first.x, first.z);
    for (GameObject* mark : root->Children()) {
        Vector3 at = mark->Position();
        area = {std::min(area.x, at.x), std::min(area.y, at.z), std::max(area.z, at.x), std::max(area.w, at.z)};
    }
    return area;
}

// [manager]. Machines change the models of their workers themselves.
void ManagersCtrlCom::OnUnlockManager(const EventArgs& args) {
    auto* manager = args.Get<ManagerModel*>(0);
    if (manager && (manager->Type() == M::Machiem || manager->Type() == M::ChristmasMachine)) EvtDispatcher::Trigger(Events::OnShowMachineManager, {manager});
}
