#pragma once
// What the player has bought, and the daily offers.
#include <optional>
#include <string>

#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"
#include "models/interfaces/Service.h"

// Something that the shop gives for a video, a few times a day.
struct FreeOffer {
    DateTime last;       // when it was taken
    int today = 0;       // how often
    int coolDown = 0;    // seconds
    int limit = 0;
};

struct IShop : Tracked {
    virtual bool HasNoad() { return false; }
    virtual bool HasOfflineManager() { return false; }
    virtual bool HasChristmasPartner() { return false; }
    virtual int GetOfflineDuration() { return 2; }  // hours
    virtual float GetOfflineBonus() { return 1; }
    virtual int GetCoupons() { return 0; }
    virtual void SetCoupons(int) {}
    virtual void SetOfflineBonus(float) {}
    virtual int GetWatchMarketCashADCount() { return -1; }  // towards a larger heap at the market; -1: nobody counts them
    virtual void AddWatchMarketCashADCount() {}
    virtual DateTime DoubledUntil(GameType) { return {}; }  // so long a world's guests pay twice
    virtual void GrantPurchase(ePropId /*purchase*/) {}  // Noad, OfflineMan, TownBusinessPartner, a pass, a partner ...
    virtual int DiscountedType() { return -1; }
    virtual void ChangeDiscountedType(int /*index*/, bool /*isBuy*/) {}
    virtual void RefreshDaily() {}             // pop-up pack, town partner's chests, town debris, fishing tickets
    virtual void ResetActivityPack(GameType) {}  // the packs of an event that begins anew are on sale again
    virtual void ReSetLastChapterBagTime() {}
    virtual FreeOffer FreeBox() { return {{}, 0, 120, 5}; }
    virtual FreeOffer FreeGem() { return {{}, 0, 300, 4}; }
    virtual bool HasBuyNonConsumableProduct() { return false; }
    virtual std::string GemsFor(int /*price*/) { return "Gem2"; }  // the smallest pack that has what he lacks, or the largest
    virtual float NoAdPrice() { return 0; }    // of a game without ads; 0 until the store has told it
    virtual std::string NoAdPriceText() { return ""; }  // as he would pay it now
    virtual void SetShopId2ProductIdStr(const std::string& /*catalogue*/) {}
    virtual bool IsPurchaseInProgress() { return false; }
};

// What the shop gives for an ad, and what a business partner leaves there.
struct IFreeOffers : Tracked {
    virtual FreeOffer FreeGem() { return {}; }
    virtual FreeOffer FreeChest() { return {}; }
    virtual std::optional<DateTime> LastEventGift(GameType) { return std::nullopt; }  // none: that world gives nothing
    virtual bool CanTownBusinessPartnerFreeChest() { return false; }
    virtual bool CanTownBusinessPartnerFreeCPoint() { return false; }
    virtual int GetLegoLandRevenueADCount() { return 3; }
    virtual int NewFishingTickets() { return 0; }  // today's free ones, until he comes to the lagoon
};
