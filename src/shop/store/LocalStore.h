#pragma once
// A store in a folder on this machine, with a file of receipts. It asks the player in a StoreSheet and takes no real money. Copies of the
// game that use the same folder share the account.
//
// For tests, store.json in the player's folder answers instead of the player:
//   {"outcome": "buy", "seconds": 2}    buy, cancel, refuse, defer, twice, incomplete; empty asks the player
//   {"outcome": "refuse", "reason": "ProductUnavailable"}  any PurchaseFailureReason; else the payment is declined
//   {"start": "PurchasingUnavailable"}  the store doesn't start: also NoProductsAvailable, AppNotKnown
//   {"approve": true}                   payments that were deferred are made now, or in a later run
#include "data/records/PlayerRecordInfo.h"
#include "engine/time/Routine.h"
#include "shop/store/IStore.h"

class LocalStore : public IStore {
public:
    LocalStore(std::string account, std::string script) : account_(std::move(account)), script_(std::move(script)) {}
    void Initialize(const std::vector<ProductItem>& products, const StoreBuyer& buyer, IStoreListener& listener) override;
    const std::vector<StoreProduct>& Products() const override { return products_; }
    void Buy(const std::string& productId) override;
    void Complete(const std::string& transactionId) override;
    void Restore() override;

    struct Receipt {
        std::string transaction, product, time, account, profile;
        int type = 0;
        bool isCompleted = false, isDeferred = false;
        int zone = LeaveTimeZones::CurrentZone();  // time zone of `time`, in minutes east of UTC
        FIELDS(transaction, product, time, account, profile, type, isCompleted, isDeferred, zone)
    };
    struct Script {
        std::string start, outcome, reason;
        float seconds = 0;
        bool approve = false;
        FIELDS(start, outcome, reason, seconds, approve)
    };

private:
    Routine Start(std::vector<ProductItem> products);
    Routine Answer(std::string productId);
    Routine ReportOwned();
    Routine AwaitApproval();
    void Sell(const StoreProduct& product, const std::string& outcome);
    void Report(const Receipt& receipt);
    static StorePurchase PurchaseOf(const Receipt& receipt);
    static bool IsRunning(const Receipt& receipt);
    std::vector<Receipt> Receipts() const;
    void Write(const std::vector<Receipt>& receipts) const;
    Script ReadScript() const;

    std::string account_, script_;
    std::vector<StoreProduct> products_;
    StoreBuyer buyer_;
    Ref<IStoreListener> listener_;
};
