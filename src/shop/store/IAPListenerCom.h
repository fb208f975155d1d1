#pragma once
// The game's end of the store. A purchase is written down before the store is asked, paid once for each transaction, and
// reported as complete only when the goods are on the disk: no power cut loses or doubles it.
#include <deque>
#include <memory>

#include "engine/time/Callback.h"
#include "engine/time/Routine.h"
#include "shop/store/IStore.h"
#include "shop/ShopInfo.h"

class ShopItemInfo;

class IAPListenerCom : public IStoreListener {
public:
    static IAPListenerCom& Inst();
    void Use(std::unique_ptr<IStore> store);
    void OnShopReplaced();  // the record is there, perhaps from a cloud save: prices and what the player owns are asked

    // `bought` is told after the goods are paid, to show them. It hears nothing of a purchase that isn't made.
    void BuyProduct(const std::string& productId, const std::string& sourcePage, Callback<void(bool)> bought = {});
    // What the store answers to somebody: whether it went well, and what was wrong.
    using StoreAnswer = Callback<void(bool success, const std::string& error)>;
    void AddInitCallback(StoreAnswer cb) { initCb = std::move(cb); }        // told when the store has started, or why it can't; the newest alone
    void AddRestoreCallback(StoreAnswer cb) { restoreCb = std::move(cb); }  // of each purchase that was handed over though nobody waited for it
    void Restore(StoreAnswer cb = {});                                      // asks the store what he owns
    bool PurchaseInProgress() const { return m_PurchaseInProgress; }
    bool IsInited() const { return isInited; }
    double SecondsSincePurchase() const;  // in this run; endless before the first

    // What the store tells of its products; nothing before it has started. Ids that it doesn't know are given back as they are.
    const std::vector<StoreProduct>& GetProducts() const;
    const StoreProduct* GetProductById(const std::string& productId) const;
    const StoreProduct* GetProductByShopId(const std::string& shopId) const { return GetProductById(GetProductIdByShopId(shopId)); }
    std::string GetShopIdByProductId(const std::string& productId) const;
    std::string GetProductIdByShopId(const std::string& shopId) const;
    std::string GetProductIdByBSelection(const std::string& productId) const;  // its other price, where one is tried
    std::string GetProductPriceStrById(const std::string& productId) const;
    float GetProductPriceById(const std::string& productId) const;
    std::string GetProductPriceById(const std::string& productId, int factor) const;  // of so many, with the currency
    std::string GetLocalMoneyCurrency() const;
    void LogProductDefinitions() const;

    void OnInitialized() override;
    void OnInitializeFailed(InitializationFailureReason reason, const std::string& message) override;
    void ProcessPurchase(const StorePurchase* purchase) override;
    void OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason, const std::string& message) override;
    void OnDeferred(const std::string& productId) override;
    void OnTransactionsRestored(bool isDone) override;
    void OnSubscribed(const StorePurchase& purchase) override;

private:
    static constexpr float SecondsForDisk = 5;
    Routine InitializePurchasing();
    Routine AskStore(ShopOrder order);
    void TakeAlong();
    void Take(const StorePurchase& purchase);
    Routine PayResults();
    void Pay(const StorePurchase& purchase);
    void Deliver(const ShopItemInfo& item, const StorePurchase& purchase, const ShopOrder& order);
    const ShopItemInfo* ItemOf(const std::string& productId) const;
    bool IsForEver(const std::string& productId) const;
    bool RestoreProduct(const ShopItemInfo& item);
    Routine CompleteWhenStored(StorePurchase purchase, uint64_t frame, bool isSold);
    void FetchAdditionalProducts();
    void EndWaiting();

    std::unique_ptr<IStore> store_;
    std::vector<ProductItem> catalogue_;
    std::deque<StorePurchase> results_;  // wait until a world can take them
    std::vector<ShopOrder> sales_;       // since the game was opened
    Routine paying_;
    Callback<void(bool)> bought_;        // of the purchase that runs
    StoreAnswer initCb, restoreCb, restored_;  // the last one: of the question that runs
    std::string asked_;                  // its product
    double lastPurchase_ = -std::numeric_limits<double>::infinity();
    bool m_PurchaseInProgress = false, isInited = false, isAsked_ = false;
};
