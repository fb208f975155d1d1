#pragma once
// The interface to a store that sells for real money. LocalStore only simulates one. The store answers in later frames, on the main thread.
// It reports an unfinished purchase again at each start, until the game calls Complete().
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"
#include "shop/store/Catalogue.h"

struct StoreProduct {
    std::string id;
    int type = ProductItem::Consumable;
    double price = 0;
    std::string priceText, currency;  // for example "$4.99" and "USD"
};
struct StorePurchase {
    std::string productId, transactionId;
    DateTime start, end;  // period of a subscription
};
struct StoreBuyer {
    std::string account, profile;
};
enum class InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };
enum class PurchaseFailureReason {
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown,
};

struct IStoreListener : Tracked {
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(InitializationFailureReason reason, const std::string& message) = 0;
    virtual void ProcessPurchase(const StorePurchase* purchase) = 0;  // null or without a product id if the store's event is incomplete
    virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason, const std::string& message) = 0;
    virtual void OnDeferred(const std::string& productId) = 0;  // the payment waits for approval, which may come in a later run
    virtual void OnTransactionsRestored(bool isDone) = 0;
    virtual void OnSubscribed(const StorePurchase& purchase) = 0;  // called at each start and Restore() while the player is a subscriber
};

class IStore : public Tracked {
public:
    // The store saves the buyer's ids with each purchase.
    virtual void Initialize(const std::vector<ProductItem>& products, const StoreBuyer& buyer, IStoreListener& listener) = 0;
    virtual const std::vector<StoreProduct>& Products() const = 0;  // empty before OnInitialized()
    virtual void Buy(const std::string& productId) = 0;
    virtual void Complete(const std::string& transactionId) = 0;  // call it when the goods are saved: the purchase is finished
    virtual void Restore() = 0;                                   // reports again what the player owns
};
