#pragma once
// What the player has bought, and the shop's daily offers.
#include <optional>
#include <string>

#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

// A gift that the shop gives for a video, several times a day.
struct FreeOffer {
    DateTime last;     // when the player last took it
    int today = 0;     // how often the player took it today
    int coolDown = 0;  // seconds between two of these gifts
    int limit = 0;
};

struct IShop : Tracked {
    virtual bool HasNoad() { return false; }
    virtual bool HasOfflineManager() { return false; }
    virtual bool HasChristmasPartner() { return false; }
    virtual int GetOfflineDuration() { return 2; }  // hours of absence that are paid
    virtual float GetOfflineBonus() { return 1; }
    virtual int GetCoupons() { return 0; }
    virtual void SetCoupons(int) {}
    virtual void SetOfflineBonus(float) {}
    // Videos watched towards a larger heap of coins at the market; -1: no shop is registered.
    virtual int GetWatchMarketCashADCount() { return -1; }
    virtual void AddWatchMarketCashADCount() {}
    // Time until which a world's visitors pay twice.
    virtual DateTime DoubledUntil(GameType) { return {}; }
    // Gives the player Noad, OfflineMan, TownBusinessPartner, a pass, a partner ...
    virtual void GrantPurchase(ePropId /*purchase*/) {}
    virtual int DiscountedType() { return -1; }
    virtual void ChangeDiscountedType(int /*index*/, bool /*isBuy*/) {}
    // Renews the town partner's gifts, the puzzle pieces on sale and the free fishing tickets; exchanges coupons that players without ads don't need.
    virtual void RefreshDaily() {}
    virtual void ResetActivityPack(GameType) {}  // makes an event's packs available again when the event restarts
    virtual void ReSetLastChapterBagTime() {}
    virtual FreeOffer FreeBox() { return {{}, 0, 120, 5}; }
    virtual FreeOffer FreeGem() { return {{}, 0, 300, 4}; }
    virtual bool HasBuyNonConsumableProduct() { return false; }
    // The smallest pack of gems that covers what the player lacks, or the largest pack.
    virtual std::string GemsFor(int /*price*/) { return "Gem2"; }
    // Price of a game without ads; 0 until the store has answered.
    virtual float NoAdPrice() { return 0; }
    virtual std::string NoAdPriceText() { return ""; }  // price of a game without ads, with its currency
    virtual void SetShopId2ProductIdStr(const std::string& /*catalogue*/) {}
    virtual bool IsPurchaseInProgress() { return false; }
};

// Gifts that the shop gives for an ad, and those of business partners.
struct IFreeOffers : Tracked {
    virtual FreeOffer FreeGem() { return {}; }
    virtual FreeOffer FreeChest() { return {}; }
    virtual std::optional<DateTime> LastEventGift(GameType) { return std::nullopt; }  // empty if the world has no gifts
    virtual bool CanTownBusinessPartnerFreeChest() { return false; }
    virtual bool CanTownBusinessPartnerFreeCPoint() { return false; }
    virtual int GetLegoLandRevenueADCount() { return 3; }
    // Today's free tickets, until the player enters net fishing.
    virtual int NewFishingTickets() { return 0; }
};
