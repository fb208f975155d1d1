#include "events/christmas/SpecialWharfModel.h"

#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "events/christmas/ChristmasSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

ManagerModel* SpecialWharfModel::FindManager() { return DataStatic::player()->GetChristmasManagersByShipId(int(GetWharfIndex())); }
void SpecialWharfModel::OnLoadUpgraded() { ChristmasSystem::Instance().OnUpgradeShip(info.wharfId); }

std::string SpecialWharfModel::GetTittle() { return FillText(Localized("Common_Boat"), Localized(std::string(EnumName(GetGenerateSeafoodType())))); }
std::string SpecialWharfModel::GetIconSprite() { return fmt::format("ChristmasSeafoodIcon/seafood_0{}", data->Type); }
std::string SpecialWharfModel::GetShipPicture() const { return fmt::format("ChristmasWharfAtlas/boat_{}_2", data->Id); }  // the same at every level
std::string SpecialWharfModel::GetAmountItemDesc() {
    return info.ShipAmountLv < Const::SHIP_MAX_AMOUNT_LEVEL ? Localized("ShipDetailPanel_ChristmasAmountDesc") : WharfModel::GetAmountItemDesc();
}
int SpecialWharfModel::GetNextShipAppearanceJumpLv() { return Const::SHIP_MAX_AMOUNT_LEVEL; }
