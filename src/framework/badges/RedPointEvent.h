#pragma once
// Paths of badges; others are in their BadgeRules. A badge that is on also turns on those above it in its path.
namespace RedPointEvent {
constexpr const char *Shop = "Shop", *Shop_FreeBox = "Shop/FreeBox", *Shop_FreeGem = "Shop/FreeGem", *Shop_FreeGem1 = "Shop/FreeGem1",
                     *Shop_Cpoint = "Shop/CPoint", *Order = "Order", *Manager_Right = "Manager", *Mission = "Mission", *Mission_Right = "Mission/Right",
                     *Collection = "Collection", *Map = "Map", *Map_Chapter = "Map/Chapter", *Sailing = "Sailing", *Sailing_Point = "Sailing/Point",
                     *Sailing_Mission = "Sailing/Mission", *Town = "Town", *TownReward = "TTReward", *Town_Building = "Town/Building",
                     *Christmas = "Christmas", *Christmas_Bingo = "Christmas/Bingo", *LegoLand = "LegoLand", *LegoLandTokenShow = "LegoTokenShow",
                     *LegoLandRevenueShow = "LegRevenueBuff", *NetFishMainShow = "NetFishMain", *NetFishUnlock = "NetFishMain/Unlock",
                     *NetFishUpgrade = "NetFishUpgrade";
}  // namespace RedPointEvent
