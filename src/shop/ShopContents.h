#pragma once
// What stands in the shop of a world now: offers on top, then a section for each kind of goods, and the tabs that lead to them.
#include <vector>

#include "data/records/ShopItemInfo.h"
#include "framework/AppStatic.h"

using ShopRows = std::vector<const ShopItemInfo*>;  // the shop model's own

struct ShopTab {
    enum Kind {
        Offer, Chest, Dem, Coupon, Star, Cash, CPoint, Town, AquariumDice, AquariumCrystal, AquariumMoney, ChristmasVoucher, ChristmasCash, LegoLandDice,
        LegoLandBattery, LegoLandBlocks, LegoLandCash, NetFishTicket, NetFishPearl,
    } kind;
    bool isShown = true;
    std::string ShopId(GameType world) const;  // where it leads
    const char* Badge() const;                 // empty: none
};

struct ShopContents {
    ShopRows offers;
    std::vector<ShopRows> sections;
    std::vector<ShopTab> tabs;
    bool hasSubscription = false;
    static ShopContents Of(GameType world);
    static std::string WhatStarsAreFor();
};
