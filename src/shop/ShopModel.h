#pragma once
// The rules of the shop over its record: what is on sale, what the player owns, what he has bought and how often.
#include "data/records/ShopItemInfo.h"
#include "models/neighbours/IShop.h"
#include "shop/ShopInfo.h"

struct StoreProduct;

class ShopModel : public IShop {
public:
    using Sections = std::vector<std::pair<::ShopItemType, std::vector<ShopItemInfo>>>;
    static ShopModel* Inst();  // none before the records are loaded
    static void GetShop(std::shared_ptr<ShopInfo> record);
    void Save();
    ShopInfo& Info() { return *info; }

    // ---- what is on sale
    const Sections& GetItems() const { return _shopItems; }
    const ShopItemInfo* GetShopItemInfoByShopId(const std::string& shopId) const;
    const ShopItemInfo* GetShopItemInfoByProductId(const std::string& productId) const;
    std::string GetShopId2ProductIdStr();
    void UpdateProductInfo(const std::string& shopId, const StoreProduct& product);  // the store's own price
    void UpdateTotalPayUsd();
    // What a thing holds now: coins are so many minutes of the harbour's income.
    std::vector<PropInfo> GoodsOf(const ShopItemInfo& item) const;
    void BuyForGems(const ShopItemInfo& item);  // nothing when they don't suffice

    // ---- a chest for each of a few videos a day
    static constexpr int _freeBox = 5;
    int GetWatchADFreeChestToday();
    int GetFreeBoxCD() const { return info->hasNoAds ? 540 : 120; }
    double SecondsToFreeChest();  // since the one before
    void WatchForFreeChest(const ShopItemInfo& item);

    // ---- what was bought
    const ProductInfo* GetBuyProductTimeById(const std::string& productId) const;  // none: never
    void UpdateBuyProductInfo(const std::string& productId);
    bool GetShopGiftItemCanBuyById(const std::string& shopId);

    // ---- as others ask the shop
    bool HasNoad() override { return info->hasNoAds; }
    bool HasOfflineManager() override { return info->hasOfflineManager; }
    bool HasChristmasPartner() override { return info->hasChristmasPartner; }
    int GetOfflineDuration() override { return info->hasOfflineManager ? 10 : 2; }
    float GetOfflineBonus() override { return info->OfflineBonus; }
    void SetOfflineBonus(float value) override;
    int GetCoupons() override { return info->Coupons; }
    void SetCoupons(int value) override;
    void Own(ePropId purchase) override;
    int DiscountedType() override { return info->discountedType; }
    void ChangeDiscountedType(int index, bool isBuy) override;
    void ReSetLastChapterBagTime() override;
    void ResetActivityPack() override;
    bool IsPurchaseInProgress() override;
    FreeOffer FreeBox() override;
    FreeOffer FreeGem() override;
    bool HasBuyNonConsumableProduct() override;
    float NoAdPrice() override;

private:
    void ReadLog();
    std::shared_ptr<ShopInfo> info;
    Sections _shopItems;
    std::vector<std::pair<std::string, ProductInfo>> _buyProduct;  // in the order of the first purchases
};
