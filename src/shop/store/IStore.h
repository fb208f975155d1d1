#pragma once
// The store that takes the player's money: the platform's own, or LocalStore on this machine. It answers in later frames, on
// the main thread, and repeats a purchase at each start until the game has said that it is complete.
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"
#include "shop/store/Catalogue.h"

struct StoreProduct {
    std::string id;
    int type = ProductItem::Consumable;
    double price = 0;
    std::string priceText, currency;  // "$4.99", "USD"
};
struct StorePurchase {
    std::string productId, transactionId;
    DateTime start, end;  // of a subscription's period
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
    virtual void ProcessPurchase(const StorePurchase* purchase) = 0;  // none, or without a product, when the event is incomplete
    virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason, const std::string& message) = 0;
    virtual void OnDeferred(const std::string& productId) = 0;  // the answer comes later, perhaps in another run
    virtual void OnTransactionsRestored(bool isDone) = 0;
    virtual void OnSubscribed(const StorePurchase& purchase) = 0;  // at each start, while the player is a subscriber
};

class IStore : public Tracked {
public:
    // The buyer's ids go with each purchase, so that a dispute can be settled.
    virtual void Initialize(const std::vector<ProductItem>& products, const StoreBuyer& buyer, IStoreListener& listener) = 0;
    virtual const std::vector<StoreProduct>& Products() const = 0;  // none before it is initialised
    virtual void Buy(const std::string& productId) = 0;
    virtual void Complete(const std::string& transactionId) = 0;  // the goods are stored: never report it again
    virtual void Restore() = 0;                                   // reports what the player owns
};
