#include "shop/IAPListenerCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "core/Try.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/data/JsonFields.h"
#include "engine/storage/Storage.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelRules.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/neighbours/IAnalytics.h"
#include "services/AppUtils.h"
#include "services/revenue/RevenueKinds.h"
#include "shop/DiamondCollectionModel.h"
#include "shop/GiftPacks.h"
#include "shop/PackLadder.h"
#include "shop/ShopModel.h"
#include "shop/Subscription.h"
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
    AskStore({productId, sourcePage, TimeUtils::GetDateTimeStr(), DiamondCollectionModel::Inst().CurrentDiamond(), false,
              DataStatic::player()->GetCurrentChapterUseIndex()});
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

double IAPListenerCom::SecondsSincePurchase() const { return Clock::RealNow() - lastPurchase_; }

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

// At the price that the store has asked, in its currency.
static void TellRevenue(const StorePurchase& purchase, const std::vector<StoreProduct>& products) {
    auto product = std::find_if(products.begin(), products.end(), [&](const StoreProduct& known) { return known.id == purchase.productId; });
    if (product == products.end()) return;
    PurchaseInfo told{purchase.productId, product->currency, purchase.transactionId, product->price, product->type == ProductItem::Subscription};
    EvtDispatcher::Trigger(Events::OnGameRevenue, {eRevenueType::IAP, std::make_shared<PurchaseInfo>(told)});
}

void IAPListenerCom::Pay(const StorePurchase& purchase) {
    ShopModel& shop = *ShopModel::Inst();
    ShopInfo& info = shop.Info();
    bool isPaid = std::find(info.transactions.begin(), info.transactions.end(), purchase.transactionId) != info.transactions.end();
    const ShopItemInfo* item = shop.GetShopItemInfoByProductId(purchase.productId);
    auto order = OrderOf(info, purchase.productId);
    bool isOrdered = order != info.orders.end(), isAsked = asked_ == purchase.productId;
    Callback<void(bool)> bought = isAsked ? bought_ : Callback<void(bool)>();
    ShopOrder served;
    if (!isPaid && item) {
        Log::Info("Purchase OK: {} {}", purchase.productId, purchase.transactionId);
        info.transactions.push_back(purchase.transactionId);
        if (isOrdered) {
            served = *order;
            info.orders.erase(order);
            shop.UpdateBuyProductInfo(purchase.productId);
            Try("handing over a purchase", [&] { Deliver(*item, purchase, served); });
            AppUtils::CloseInterstitialAd();
            if (item->CostValueUsd() > 0) DataStatic::playerRecord()->AddTotalPayUsd(item->CostValueUsd());
        } else {
            RestoreProduct(*item);
        }
    }
    DataStatic::SaveAllData();  // the goods and the transaction, in one step
    CompleteWhenStored(purchase.transactionId, Storage::ThisFrame());
    if (isAsked) EndWaiting();
    if (isPaid || !isOrdered || !item) return;
    Ask<IAnalytics>().EventOfDay(FillText(Const::IAP_G, "Shop", ShopModel::CountedAs(*item, served.sourcePage)));
    TellRevenue(purchase, store_->Products());
    if (item->ShopItemType() == ShopItemType::GiftBag || item->Discount() > 0) EvtDispatcher::Trigger(Events::RefreshGiftBagShow, {true});
    lastPurchase_ = Clock::RealNow();
    bought(true);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
}

Routine IAPListenerCom::CompleteWhenStored(std::string transactionId, uint64_t frame) {
    co_await Until([frame] { return Storage::IsStored(frame); });
    store_->Complete(transactionId);
}

// Everything that is sold for real money. The first purchase of each pack of gems counts twice.
void IAPListenerCom::Deliver(const ShopItemInfo& item, const StorePurchase& purchase, const ShopOrder& order) {
    ShopModel& shop = *ShopModel::Inst();
    switch (item.ShopItemType()) {
        case ShopItemType::PiggyOpen: return DiamondCollectionModel::Inst().GetReward(false, order.held);
        case ShopItemType::PiggyFirstUpgrade:
        case ShopItemType::PiggySecondUpgrade: return DiamondCollectionModel::Inst().GetReward(true, 0);
        case ShopItemType::SubscriptionDaily: return Subscription::Begin(item.ShopId(), purchase);
        case ShopItemType::PopUpPack: return PackLadder::Deliver(item.ShopId());
        case ShopItemType::ChapterManager:
        case ShopItemType::WeekendPack:
        case ShopItemType::TownBuildingCardsPack:
        case ShopItemType::ChristmasManagers:
        case ShopItemType::LegoLandPack:
        case ShopItemType::NetFishBeginPack: return GiftPack::Deliver(item, order);
        default: break;
    }
    const ProductInfo* bought = shop.GetBuyProductTimeById(purchase.productId);
    bool isTwice = item.ShopItemType() == ShopItemType::Gem && bought && bought->Times == 1;
    std::vector<PropInfo> goods = shop.GoodsOf(item);
    for (PropInfo& prop : goods) prop.PropNum *= isTwice ? 2 : 1;
    ShopModel::HandOver(goods);
}

void IAPListenerCom::OnSubscribed(const StorePurchase& purchase) {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByProductId(purchase.productId);
    if (!item) return;
    Subscription::SetPeriod(item->ShopId(), purchase);
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
}

// Owned by the store's account, but not by this saved game.
void IAPListenerCom::RestoreProduct(const ShopItemInfo& item) {
    auto known = std::find_if(catalogue_.begin(), catalogue_.end(), [&](const ProductItem& product) { return product.productId == item.ProductId(); });
    if (known == catalogue_.end() || known->type != ProductItem::NonConsumable || !ShopModel::Inst()->GetShopGiftItemCanBuyById(item.ShopId())) return;
    DataStatic::player()->AddProp(item.Props(), false);
    ShopModel::Inst()->UpdateBuyProductInfo(item.ProductId());
    EvtDispatcher::Trigger(Events::RefreshGiftBagShow, {true});
}
