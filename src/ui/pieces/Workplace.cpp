#include "ui/pieces/Workplace.h"

#include "data/tables/ImgNameConst.h"
#include "engine/data/EnumNames.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

// The workplace of a manager in the harbour's factory: a machine, or the ship of a line.
static Workplace OfLine(ManagerModel& manager) {
    PlayerModel& player = *DataStatic::player();
    if (MachineModel* machine = player.GetMachineByManager(&manager))
        return {machine->GetTitleName(), fmt::format("MachineAtlas/pic_{}_Lv{}_tra", EnumName(machine->GetSeaFoodType()), machine->GetCurrentAppearanceLv())};
    WharfModel* wharf = player.GetWharfByManager(&manager);
    if (!wharf) return {};
    return {FillText(Localized("Common_Boat"), Localized(std::string(EnumName(wharf->GetGenerateSeafoodType())))), wharf->GetShipPicture()};
}

// The workplace of a manager in the Christmas village: a machine or a ship.
static Workplace OfVillage(ManagerModel& manager) {
    PlayerModel& player = *DataStatic::player();
    if (MachineModel* machine = player.GetChristmasMachineByManager(&manager)) return {machine->GetTitleName(), machine->GetMachineIcon()};
    WharfModel* wharf = player.GetChristmasWharfByManager(&manager);
    return wharf ? Workplace{wharf->GetTittle(), wharf->GetShipPicture()} : Workplace{};
}

static Workplace OfDesk(ManagerModel& manager, eManagerType post) {
    return {Localized(fmt::format("DetailsPanel_Selling_{}", EnumName(post))), ImgNameConst::eAdvancedModelImg[size_t(manager.GetManagerAdvModel())]};
}

Workplace Workplace::Of(ManagerModel& manager) {
    using M = eManagerType;
    int post = manager.GetPositionId();
    switch (manager.Type()) {
        case M::Machiem:
        case M::Ship: return OfLine(manager);
        case M::ChristmasMachine:
        case M::ChristmasShip: return OfVillage(manager);
        case M::Carry: return {Localized(fmt::format("DetailsPanel_Carry_{}", post)), "ManagerTC/porter_orange"};
        case M::Trans: return {Localized("DetailsPanel_Trans"), "ManagerTC/conveyor_belt"};
        case M::Selling:
            return {FillText(Localized("Common_ConveyorBelt"), Localized(std::string(EnumName(SeafoodType(post - 1))))), fmt::format("SeafoodIcon/seafood_{:02}", post)};
        case M::RestaurantChef:
        case M::RestaurantWaiter:
        case M::RestaurantCarry: return {Localized("Restaurant_Tittle"), "ManagerTC/seafood_dining"};
        case M::SailingCaptain: return {Localized("SailingAdventure_ManagerAction_SailingCaptain"), "ManagerTC/ic_event_three_boats"};
        case M::SailingTerminator: {
            int chapter = std::max(DataStatic::player()->GetCurrentChapterUseIndex(), 1);
            return {Localized("SailingAdventure_ManagerAction_SailingTerminator"), fmt::format("ManagerTC/ic_event_scene_{}", chapter)};
        }
        case M::Town: return {Localized(fmt::format("TownBuildings_Name_{}", post)), fmt::format("TownAtlas/house_0{}", post)};
        case M::Aquarium: return {Localized(fmt::format("Aquarium_Building_{}", post)), fmt::format("Event/AquariumMission/task_building_0{}", post)};
        case M::LegoLand: return {Localized(fmt::format("LegoLand_Machine_{}", post)), fmt::format("Event/LegoLand/machine_0{}", post)};
        case M::NetFishPearl:
        case M::NetFishLucky:
        case M::NetFishLines: return {Localized("DetailsPanel_NetFishActive"), "Event/NetFish/pic_skill_fish"};
        case M::OrderCash:
        case M::OrderStar:
        case M::OrderCd: return OfDesk(manager, manager.Type());
        case M::ChristmasOrderCash: return {OfDesk(manager, M::OrderCash).name, "ManagerTC/manager_order_chrisprofit"};
        case M::ChristmasOrderStar: return OfDesk(manager, M::OrderStar);
        case M::ChristmasOrderCd: return OfDesk(manager, M::OrderCd);
        case M::MarketCarry:
        case M::MarketSelling: return {Localized("Common_Market"), "ManagerTC/manager_supermarket"};
        default: return {manager.GetName(), ImgNameConst::eAdvancedModelImg[size_t(manager.GetManagerAdvModel())]};
    }
}
