#include "events/sailing/SailingRewards.h"

#include "core/RewardItem.h"
#include "data/records/PropInfo.h"
#include "engine/ui/Widget.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/sailing/SailingChart.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "ui/pieces/WorldGoods.h"

static std::string PictureOf(const RewardItem& reward) {
    ManagerModel* manager = nullptr;
    if (reward.ItemId == ePropId::ManagerSoul && reward.GetManagerModel(manager)) return "ManagerAvatar/avatar_" + manager->GetName();
    // Both kinds bring the next larger ship, so ShipLv2 brings the second ship if the player hasn't taken ShipLv1.
    bool isShip = reward.ItemId == ePropId::ShipLv1 || reward.ItemId == ePropId::ShipLv2;
    if (isShip) return SailingChart::ShipPicture(std::min(SailingEvent().Lv() + 1, SailingAdventureModel::MAXLEVEL));
    PropInfo prop = PropInfo::GetNew(int(reward.ItemId), 1);
    std::string chest = WorldGoodsPicture(prop);
    return chest.empty() ? prop.GetIconUrl() : chest;
}
void SetIconSprite(Image* icon, const RewardItem& reward) { icon->SetSprite(PictureOf(reward)); }

std::string SailingRewardName(const RewardItem& reward) {
    ManagerModel* manager = nullptr;
    switch (reward.ItemId) {
        case ePropId::Money: return Localized("ShopPanel_CASH");
        case ePropId::Star: return Localized("ShopPanel_STAR");
        case ePropId::Gem: return Localized("ShopPanel_DIAMOND");
        case ePropId::FreeChest: return Localized("ShopPanel_FreeChest");
        case ePropId::RareChest: return Localized("ShopPanel_RareChest");
        case ePropId::EpicChest: return Localized("ShopPanel_EpicChest");
        case ePropId::LengendChest: return Localized("ShopPanel_LegendaryChest");
        case ePropId::SailingEventPoint: return Localized("SailingAdventure_TotalRevenue");
        case ePropId::ManagerSoul: return reward.GetManagerModel(manager) ? Localized("Common_Rarity_" + manager->GetStarStr()) : "";
        default: return "";
    }
}
