#pragma once
// What the player has bought, and the daily offers.
#include "core/Kinds.h"
#include "models/neighbours/Neighbour.h"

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
    virtual void Own(ePropId /*purchase*/) {}  // Noad, OfflineMan, TownBusinessPartner, a pass, a partner ...
    virtual int DiscountedType() { return -1; }
    virtual void ChangeDiscountedType(int /*index*/, bool /*isBuy*/) {}
    virtual void RefreshDaily() {}             // pop-up pack, town partner's chests, town debris, fishing tickets
    virtual void ResetActivityPack() {}
    virtual void ReSetLastChapterBagTime() {}
    virtual bool IsPurchaseInProgress() { return false; }
};
