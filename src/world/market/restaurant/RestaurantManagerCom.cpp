#include "world/market/restaurant/RestaurantManagerCom.h"

#include "core/EvtDispatcher.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "core/pools/GameObjectPool.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/management/ManagerRoastPanel.h"
#include "world/market/BuildingSiteCom.h"
#include "world/market/CommunityCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"
#include "world/market/restaurant/SushiBeltCom.h"

FIELDS_OF(RestaurantManagerCom, Component, village_)

void RestaurantManagerCom::Initial() {
    auto* site = Need<BuildingSiteCom>(Object());
    site->OnBuilt = {this, &RestaurantManagerCom::Open};
    site->OnLockedTap = {this, [] { ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::RestaurantLocked); }};
    site->Init(*DataStatic::player()->GetRestaurantModel(), Events::OnRestaurantBuildStateChange);
    EvtDispatcher::AddListener(Events::OnRestaurantBuildStateChange, {this, &RestaurantManagerCom::ShowVillage});
    ShowVillage();
}

void RestaurantManagerCom::ShowVillage() {
    RestaurantModel& model = *DataStatic::player()->GetRestaurantModel();
    if (village_) village_->Init(model.GetRoomModels(), model.GetBuildProgress());
}

void RestaurantManagerCom::Open() {
    RestaurantModel& model = *DataStatic::player()->GetRestaurantModel();
    for (const RestaurantCasesInfo& saved : model.GetRestaurantOutCases()) AddACaseToOutsideHeap(RestaurantPreBoxCom::Make(saved.type, saved.count));
    GetRestaurantMainCom()->Initial(model, GridLayoutGroup());
    isOpen_ = true;
}

RestaurantMainCom* RestaurantManagerCom::GetRestaurantMainCom() const { return Need<RestaurantMainCom>(Object(), "Restaurant_3"); }
Vector3 RestaurantManagerCom::OutsideBoxPosition() const { return Need<GameObject>(Object(), "OutsideBoxRoot")->Position(); }
GridLayoutGroup3DCom& RestaurantManagerCom::GridLayoutGroup() const { return *Need<GridLayoutGroup3DCom>(Object(), "BoxHeap"); }

bool RestaurantManagerCom::AddACaseToOutsideHeap(GameObject* box) { return RestaurantPreBoxCom::Put(box, GridLayoutGroup()); }

// ---------------------------------------------------------------- dishes
SushiCom* RestaurantManagerCom::GetSushi(SeafoodType type, int lv) {
    auto& pools = CFramework::PoolManager::inst();
    std::string name = fmt::format("Sushi_{}_{}", EnumName(type), lv);
    if (!pools.HasPool(name)) pools.AddPool(name, Templates::Find("Sushi"));
    GameObject* object = pools.Spawn(name);
    if (!object) return nullptr;
    auto* dish = Need<SushiCom>(object);
    dish->Set(type, lv);
    return dish;
}
void RestaurantManagerCom::ReleaseSushi(SushiCom* dish) { CFramework::PoolManager::inst().Despawn(dish->Object(), true); }
