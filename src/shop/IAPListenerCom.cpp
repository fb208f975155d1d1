#include "shop/IAPListenerCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/data/JsonFields.h"
#include "engine/storage/Storage.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelRules.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/neighbours/IAnalytics.h"
#include "shop/DiamondCollectionModel.h"
#include "shop/ShopModel.h"
#include "ui/hud/PromptPopPanel.h"
#include "ui/hud/WaitingPanel.h"

IAPListenerCom& IAPListenerCom::Inst() { return Context::Of<IAPListenerCom>(); }

void IAPListenerCom::Use(std::unique_ptr<IStore> store) { store_ = std::move(store); }

// ---------------------------------------------------------------- the store's start
// The remote configuration may bring another catalogue.
Routine IAPListenerCom::InitializePurchasing() {
    if (!store_ || std::exchange(isAsked_, true)) co_return;
    co_await Until([] { return !Mgr::remoteMgr() || Mgr::remoteMgr()->IsActive(); });
    RCProducts catalogue;
    if (std::string error; !JsonFields::Read(catalogue, ShopModel::Inst()->GetShopId2ProductIdStr(), error)) {
        Log::Error("the shop's catalogue can't be read: {}", error);
        co_return;
    }
    catalogue_ = std::move(catalogue.products);
    store_->Initialize(catalogue_, *this);
}

void IAPListenerCom::OnInitialized() {
    isInited = true;
    Ask<IAnalytics>().EventOfDay("IapInitializeSuccess");
    FetchAdditionalProducts();
}

void IAPListenerCom::OnInitializeFailed(InitializationFailureReason reason, const std::string& message) {
    static constexpr const char* reasons[] = {"Billing disabled!", "No products available for purchase!", "Is your App correctly uploaded on the relevant publisher console?"};
    Log::Error("Billing failed to initialize! {} {}", reasons[int(reason)], message);
    Ask<IAnalytics>().EventOfDay("IapInitializeFailed");
}

void IAPListenerCom::FetchAdditionalProducts() {
    std::vector<std::string> known;
    for (const ProductItem& item : catalogue_) {
        if (item.shopId.empty() || std::find(known.begin(), known.end(), item.shopId) != known.end()) {
            Log::Error("duplicate shopId! productId{}", item.productId);
            continue;
        }
        known.push_back(item.shopId);
        for (const StoreProduct& product : store_->Products())
            if (product.id == item.productId) ShopModel::Inst()->UpdateProductInfo(item.shopId, product);
    }
    EvtDispatcher::Trigger(Events::UpdateProductInfo);
}

void IAPListenerCom::OnShopReplaced() {
    if (!isInited) {
        InitializePurchasing();
        return;
    }
    FetchAdditionalProducts();
    store_->Restore();
}

void IAPListenerCom::Restore() {
    if (isInited) store_->Restore();
}
void IAPListenerCom::OnTransactionsRestored(bool isDone) { Log::Info("Transactions restored. {}", isDone); }

// ---------------------------------------------------------------- buying
void IAPListenerCom::BuyProduct(const std::string& productId, const std::string& sourcePage, Callback<void(bool)> bought) {
    if (m_PurchaseInProgress) return Log::Info("Please wait, purchase in progress");
    if (productId.empty() || !isInited) {
        if (Mgr::uiMgr()) PromptPopPanel::ShowStr(Localized("ShopPanel_TryLater"));
        return;
    }
    m_PurchaseInProgress = true;
    bought_ = std::move(bought);
    asked_ = productId;
    if (Mgr::uiMgr()) Mgr::uiMgr()->Add<WaitingPanel>();
    AskStore({productId, sourcePage, TimeUtils::GetDateTimeStr(), DiamondCollectionModel::Inst().CurrentDiamond()});
}

Routine IAPListenerCom::AskStore(ShopOrder order) {
    std::string productId = order.productId;
    ShopModel::Inst()->Info().orders.push_back(std::move(order));
    ShopModel::Inst()->Save();
    uint64_t frame = Storage::ThisFrame();
    double patience = Clock::RealNow() + SecondsForDisk;
    co_await Until([frame, patience] { return Storage::IsStored(frame) || Clock::RealNow() > patience; });
    if (Storage::IsStored(frame)) store_->Buy(productId);
    else OnPurchaseFailed(productId, PurchaseFailureReason::Unknown, "the order can't be stored");
}

void IAPListenerCom::EndWaiting() {
    m_PurchaseInProgress = false;
    asked_.clear();
    bought_ = {};
    if (Mgr::uiMgr()) Mgr::uiMgr()->Close<WaitingPanel>();
}

// The newest order of a product is the one that an answer means.
static std::vector<ShopOrder>::iterator OrderOf(ShopInfo& info, const std::string& productId) {
    auto newest = std::find_if(info.orders.rbegin(), info.orders.rend(), [&](const ShopOrder& order) { return order.productId == productId; });
    return newest == info.orders.rend() ? info.orders.end() : std::prev(newest.base());
}

void IAPListenerCom::OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason, const std::string& message) {
    Log::Info("Purchase failed: {} {} {}", productId, int(reason), message);
    Json parameters = Json::Object();
    parameters.Set("product_id", "name:" + productId);
    parameters.Set("reason", fmt::format("reason:{}", int(reason)));
    parameters.Set("message", "message:" + message);
    Ask<IAnalytics>().Event(Const::ProcessPurchase_Fail, parameters);
    ShopInfo& info = ShopModel::Inst()->Info();
    if (auto order = OrderOf(info, productId); order != info.orders.end()) info.orders.erase(order);
    ShopModel::Inst()->Save();
    EndWaiting();
}

void IAPListenerCom::OnDeferred(const std::string& productId) {
    Log::Info("Purchase deferred: {}", productId);
    ShopInfo& info = ShopModel::Inst()->Info();
    if (auto order = OrderOf(info, productId); order != info.orders.end()) order->isDeferred = true;
    ShopModel::Inst()->Save();
    EndWaiting();
}

// ---------------------------------------------------------------- the store's answer
void IAPListenerCom::ProcessPurchase(const StorePurchase* purchase) {
    if (!purchase || purchase->productId.empty()) {
        Json parameters = Json::Object();
        parameters.Set("errorId", purchase ? "1003" : "1001");
        Ask<IAnalytics>().Event("ProcessPurchase_IsError", parameters);
        return EndWaiting();
    }
    results_.push_back(*purchase);
    if (!paying_.IsRunning()) paying_ = PayResults();
}

// Balances take no calls while a world is being left or set up.
static bool WorldStands() {
    if (DataStatic::isSceneChange()) return false;
    if (!Mgr::uiMgr()) return true;
    const auto& worlds = CFramework::PanelRules::Get().mainPanels;
    return std::any_of(worlds.begin(), worlds.end(), [](std::string_view name) {
        const CFramework::PanelClass* panel = CFramework::FindPanel(name);
        return panel && Mgr::uiMgr()->Get(*panel);
    });
}

Routine IAPListenerCom::PayResults() {
    while (!results_.empty()) {
        co_await Until([this] { return isInited && WorldStands(); });
        StorePurchase purchase = results_.front();
        results_.pop_front();
        Pay(purchase);
    }
}

void IAPListenerCom::Pay(const StorePurchase& purchase) {
    ShopModel& shop = *ShopModel::Inst();
    ShopInfo& info = shop.Info();
    bool isPaid = std::find(info.transactions.begin(), info.transactions.end(), purchase.transactionId) != info.transactions.end();
    const ShopItemInfo* item = shop.GetShopItemInfoByProductId(purchase.productId);
    auto order = OrderOf(info, purchase.productId);
    bool isOrdered = order != info.orders.end(), isAsked = asked_ == purchase.productId;
    Callback<void(bool)> bought = isAsked ? bought_ : Callback<void(bool)>();
    if (!isPaid && item) {
        Log::Info("Purchase OK: {} {}", purchase.productId, purchase.transactionId);
        info.transactions.push_back(purchase.transactionId);
        if (isOrdered) {
            int held = order->held;
            info.orders.erase(order);
            shop.UpdateBuyProductInfo(purchase.productId);
            Deliver(*item, purchase, held);
            DataStatic::playerRecord()->SetIsIapUser(true);
            if (item->CostValueUsd() > 0) DataStatic::playerRecord()->AddTotalPayUsd(item->CostValueUsd());
        } else {
            RestoreProduct(*item);
        }
    }
    DataStatic::SaveAllData();  // the goods and the transaction, in one step
    CompleteWhenStored(purchase.transactionId, Storage::ThisFrame());
    if (isAsked) EndWaiting();
    if (isPaid || !isOrdered) return;
    EvtDispatcher::Trigger(Events::OnGameRevenue, {0, purchase.productId, purchase.transactionId});
    bought(true);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
}

Routine IAPListenerCom::CompleteWhenStored(std::string transactionId, uint64_t frame) {
    co_await Until([frame] { return Storage::IsStored(frame); });
    store_->Complete(transactionId);
}

// Everything that is sold for real money. The first purchase of each pack of gems counts twice.
void IAPListenerCom::Deliver(const ShopItemInfo& item, const StorePurchase& purchase, int held) {
    ShopModel& shop = *ShopModel::Inst();
    if (item.ShopItemType() == ShopItemType::PiggyOpen) return DiamondCollectionModel::Inst().GetReward(false, held);
    if (item.ShopItemType() == ShopItemType::PiggyFirstUpgrade || item.ShopItemType() == ShopItemType::PiggySecondUpgrade)
        return DiamondCollectionModel::Inst().GetReward(true, 0);
    if (item.ShopItemType() == ShopItemType::SubscriptionDaily) {
        AppStatic().CanSubscriptionDaily = true;
        shop.Info().subscriptionDailyInfo->startTime = purchase.start.ToText();
        shop.Info().subscriptionDailyInfo->endTime = purchase.end.ToText();
    }
    const ProductInfo* bought = shop.GetBuyProductTimeById(purchase.productId);
    bool isTwice = item.ShopItemType() == ShopItemType::Gem && bought && bought->Times == 1;
    for (PropInfo prop : shop.GoodsOf(item)) {
        if (isTwice) prop.PropNum *= 2;
        OwedRewards::Add(prop, true, DataStatic::player()->GetCurrentNormalChapter()->GetId());
    }
    OwedRewards::Pay();
}

// Owned by the store's account, but not by this saved game.
void IAPListenerCom::RestoreProduct(const ShopItemInfo& item) {
    auto known = std::find_if(catalogue_.begin(), catalogue_.end(), [&](const ProductItem& product) { return product.productId == item.ProductId(); });
    if (known == catalogue_.end() || known->type != ProductItem::NonConsumable || !ShopModel::Inst()->GetShopGiftItemCanBuyById(item.ShopId())) return;
    DataStatic::player()->AddProp(item.Props(), false);
    ShopModel::Inst()->UpdateBuyProductInfo(item.ProductId());
    EvtDispatcher::Trigger(Events::RefreshGiftBagShow, {true});
}
