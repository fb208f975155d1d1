#include "ui/hud/HarbourPlaces.h"

#include "engine/scene/Scene.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/production/SplineInitCom.h"

GameObject* HarbourPlaces::OfWharf(int id) {
    WharfModel* wharf = Player().GetWharfById(id);
    auto* finder = wharf ? wharf->GetCameraTargetFinder() : nullptr;
    return finder ? finder->GetCurrentTarget() : nullptr;
}

GameObject* HarbourPlaces::OfManager(int id) {
    ManagerModel* manager = Player().GetManagerById(id);
    if (!manager) return nullptr;
    SplineInitCom* factory = SplineInitCom::inst();
    if (MachineModel* machine = Player().GetMachineByManager(manager)) {
        ManagerPeopleCom* who = factory ? factory->GetMachinePeopleComById(machine->GetMachineId()) : nullptr;
        if (who && who->Object()->ActiveInHierarchy()) return who->Object();
        auto* place = machine->GetCameraTargetFinder();  // the machine, because its manager isn't there
        return place ? place->GetCurrentTarget() : nullptr;
    }
    MarketManagerCom* market = factory ? factory->GetMarketManagerCom() : nullptr;
    if (market && market->IsInit())
        if (auto* who = market->Hall()->GetManagerPeopleCom(manager->Type(), manager->GetPositionId())) return who->Object();
    RestaurantManagerCom* restaurant = factory ? factory->GetRestaurantManagerCom() : nullptr;
    if (restaurant && restaurant->IsInit())
        if (auto* who = restaurant->GetRestaurantMainCom()->GetManagerPeopleCom(manager->Type(), manager->GetPositionId())) return who->Object();
    for (auto* character : Scenes::FindAll<ManagerPeopleCom>())
        if (character->managerId == id) return character->Object();
    WharfModel* wharf = Player().GetWharfByManager(manager);
    ManagerPeopleCom* captain = wharf && factory ? factory->GetShipManagerPeopleComById(wharf->GetWharfId()) : nullptr;
    if (captain && captain->Object()->ActiveInHierarchy()) return captain->Object();
    return wharf ? OfWharf(wharf->GetWharfId()) : nullptr;
}
