#pragma once
// Contents of a world's shop at this moment: offers at the top, a section for each type of goods, and the tabs that scroll to them.
#include <vector>

#include "data/records/ShopItemInfo.h"
#include "framework/AppStatic.h"

using ShopRows = std::vector<const ShopItemInfo*>;  // pointers into ShopModel::GetItems()

struct ShopTab {
    enum Kind : int {
        Offer, Chest, Dem, Coupon, Star, Cash, CPoint, Town, AquariumDice, AquariumCrystal, AquariumMoney, ChristmasVoucher, ChristmasCash, LegoLandDice,
        LegoLandBattery, LegoLandBlocks, LegoLandCash, NetFishTicket, NetFishPearl,
    } kind;
    bool isShown = true;
    std::string ShopId(GameType world) const;  // the item that the tab scrolls to
    const char* Badge() const;                 // path of the tab's badge; empty if it has none
};

struct ShopContents {
    ShopRows offers;
    std::vector<ShopRows> sections;
    std::vector<ShopTab> tabs;
    bool hasSubscription = false;
    static ShopContents Of(GameType world);
    int FindSection(const std::string& shopId) const;      // index of the section for this item's type, or -1; the item may be hidden
    static const ShopItemInfo* FreeChest(GameType world);  // the chest that the world's shop gives for a video; null if there is none
    static std::string WhatStarsAreFor();
};
