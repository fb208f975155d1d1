#include "ui/pieces/WorldGoods.h"

#include "data/records/PropInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/ChestKinds.h"

std::string WorldGoodsPicture(const PropInfo& prop) {
    if (auto chest = ChestOf(prop.PropId)) return fmt::format("ShopChestAtlas/chest_{:02}", int(*chest));
    switch (ePropId(prop.PropId)) {
        case ePropId::ConstructionPoints: return "coin_village";
        case ePropId::TownMoney: return "Common/ic_town_coin";
        case ePropId::TownCenterBuildingUpgrade: return "Common/ic_upgrade_building";
        case ePropId::TownBuildingDebris: return fmt::format("TownAtlas/house_0{}", prop.GetExtNum());
        case ePropId::AquariumMoney: return "Shop/aquariummoney_01";
        case ePropId::AquariumCrystal: return "Shop/aquariumsapphire_02";
        case ePropId::AquariumDice: return "Common/ic_dice";
        case ePropId::ChristmasMoney: return "Common/ic_money_christmas";
        case ePropId::ChristmasVoucher: return "Shop/chris_coupons_02";
        case ePropId::LegoLandMoney: return "Shop/lego_cash_01";
        case ePropId::LegoLandBattery: return "Shop/lego_battery_02";
        case ePropId::LegoLandDice: return "Common/ic_dice_lego";
        case ePropId::LegoLandBlocks: return "Shop/lego_blocks_02";
        case ePropId::LegoLandChessman: return fmt::format("LegoTokenAtlas/LegoToken{:02}", prop.GetExtNum());
        case ePropId::NetFishPearl: return "Shop/netfish_pearl_02";
        case ePropId::NetFishTicket: return "Shop/netfish_ticket_02";
        default: return "";
    }
}

bool IsRareBuilding(int building) {
    for (const TownBuildingData& row : DicStatic::Rows<TownBuildingData>())
        if (row.Id == building) return row.Type > 2;
    return false;
}
void ShowHousePieces(GameObject& frame, int building) {
    bool isRare = IsRareBuilding(building);
    Need<Image>(&frame)->SetSprite(isRare ? "Shop/bg_buildiing_purple" : "Shop/bg_buildiing_blue");
    Need<Image>(&frame, "Icon")->SetSprite(fmt::format("TownAtlas/house_0{}", building));
    Need<Image>(&frame, "rec")->SetSprite(isRare ? "Shop/bg_buildiing_rec_purple" : "Shop/bg_buildiing_rec_blue");
    Need<Image>(&frame, "rec/lvIcon")->SetSprite(isRare ? "TownAtlas/ic_puzzle_purple" : "TownAtlas/ic_puzzle_yellow");
}
