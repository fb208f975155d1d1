#include "shop/ShopModel.h"

#include <sstream>

#include "app/badges/BadgeSources.h"
#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/records/StoredRecord.h"
#include "data/tables/DicStatic.h"
#include "engine/numbers/NumberText.h"
#include "framework/RemoteConfigManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "services/IRewardedVideos.h"
#include "shop/DiamondCollectionModel.h"
#include "shop/IAPListenerCom.h"

namespace {
struct Place {
    std::unique_ptr<ShopModel> model;
};
const StoredRecord<ShopInfo> record(&ShopModel::GetShop, false);

// What the badges of the shop's button ask.
struct FreeOffers : IFreeOffers {
    Daily FreeChest() override {
        ShopModel& shop = *ShopModel::Inst();
        int limit = Ask<IRewardedVideos>().IsRewardADReady() ? ShopModel::_freeBox : 0;
        return {TimeUtils::GetDateTime(shop.Info().lastWatchADFreeChestTime), shop.GetWatchADFreeChestToday(), limit, shop.GetFreeBoxCD()};
    }
};

std::string SymbolOf(const std::string& currency) {
    static const std::pair<const char*, const char*> symbols[] = {{"USD", "$"}, {"EUR", "€"}, {"GBP", "£"}, {"JPY", "¥"}};
    for (auto& [name, symbol] : symbols)
        if (currency == name) return symbol;
    return currency + " ";
}
}  // namespace

ShopModel* ShopModel::Inst() { return Context::Of<Place>().model.get(); }

void ShopModel::GetShop(std::shared_ptr<ShopInfo> record) {
    auto model = std::make_unique<ShopModel>();
    model->info = std::move(record);
    ShopInfo& info = *model->info;
    if (!info.townShopInfo) info.townShopInfo.emplace();
    if (!info.subscriptionDailyInfo) info.subscriptionDailyInfo.emplace();
    if (!info.popUpPackDailyInfo) info.popUpPackDailyInfo.emplace();
    info.townShopInfo->Reset(), info.subscriptionDailyInfo->Reset(), info.popUpPackDailyInfo->Reset();
    model->_shopItems = DicStatic::GetShopItemInfos();
    if (info.ShopId2ProductId.empty()) info.ShopId2ProductId = BuiltInCatalogue();
    model->ReadLog();
    Answer<IShop>(model.get());
    Answer<IFreeOffers>(&Context::Of<FreeOffers>());
    Answer<IPiggyBank>(&DiamondCollectionModel::Inst());
    Context::Of<Place>().model = std::move(model);
    IAPListenerCom::Inst().OnShopReplaced();
}

void ShopModel::Save() { record.Save(); }

// ---------------------------------------------------------------- what is on sale
template <class Test>
static const ShopItemInfo* FindItem(const ShopModel::Sections& sections, Test test) {
    for (const auto& [type, items] : sections)
        for (const ShopItemInfo& item : items)
            if (test(item)) return &item;
    return nullptr;
}
const ShopItemInfo* ShopModel::GetShopItemInfoByShopId(const std::string& shopId) const {
    return FindItem(_shopItems, [&](const ShopItemInfo& item) { return item.ShopId() == shopId; });
}
const ShopItemInfo* ShopModel::GetShopItemInfoByProductId(const std::string& productId) const {
    return FindItem(_shopItems, [&](const ShopItemInfo& item) { return item.ProductId() == productId; });
}

std::string ShopModel::GetShopId2ProductIdStr() {
    auto* remote = Mgr::remoteMgr();
    if (std::string sent = remote && remote->IsActive() ? remote->GetStringValue(eRC_KEY::SHOP_IAP_PRODUCTIDS) : ""; !sent.empty()) info->ShopId2ProductId = sent;
    return info->ShopId2ProductId;
}

void ShopModel::UpdateProductInfo(const std::string& shopId, const StoreProduct& product) {
    for (auto& [type, items] : _shopItems)
        for (ShopItemInfo& item : items) {
            if (item.ShopId() != shopId) continue;
            item.SetProductId(product.id);
            item.SetPrice(product.price, SymbolOf(product.currency));
        }
    UpdateTotalPayUsd();
}

void ShopModel::UpdateTotalPayUsd() {
    float sum = 0;
    for (const auto& [product, bought] : _buyProduct)
        if (const ShopItemInfo* item = GetShopItemInfoByProductId(product); item && item->CostValueUsd() > 0) sum += item->CostValueUsd() * float(bought.Times);
    if (sum > 0) DataStatic::playerRecord()->SetTotalPayUsd(sum);
}

std::vector<PropInfo> ShopModel::GoodsOf(const ShopItemInfo& item) const {
    std::vector<PropInfo> goods = item.Props();
    for (PropInfo& prop : goods) {
        if (prop.PropId != int(ePropId::Money)) continue;
        BigInteger minutes = NumberUtils::MultiFloat(DataStatic::player()->GetAllMachineIncomePerMin(), float(prop.PropNum) / 10);
        int place = item.ShopId().back() - '0';  // "Cash3" is the third
        prop = PropInfo::GetNew(prop.PropId, minutes + BigInteger(200 * place - 100));
    }
    return goods;
}

void ShopModel::BuyForGems(const ShopItemInfo& item) {
    PlayerModel& player = *DataStatic::player();
    int price = int(item.Price());
    if (item.costType() != ShopItemCostType::Gem || price > player.GetGem()) return;
    std::vector<PropInfo> goods = GoodsOf(item);
    player.SetGem(player.GetGem() - price, true, item.ShopItemType() == ShopItemType::Chest ? "Chest" : "Money");
    player.AddProp(goods, true);
    DataStatic::SaveAllData();
    EvtDispatcher::Trigger(Events::RefreshShopPanel);
}

// ---------------------------------------------------------------- free chests
int ShopModel::GetWatchADFreeChestToday() {
    if (info->watchADFreeChestToday != 0 && PlayerRecordModel::IsEarlierDay(TimeUtils::GetDateTime(info->lastWatchADFreeChestTime), TimeUtils::GetDateTime())) {
        info->watchADFreeChestToday = 0;
        Save();
    }
    return info->watchADFreeChestToday;
}
double ShopModel::SecondsToFreeChest() {
    if (GetWatchADFreeChestToday() == 0) return 0;
    return std::max(0.0, GetFreeBoxCD() - TimeUtils::GetTimeSub(TimeUtils::GetDateTime(), TimeUtils::GetDateTime(info->lastWatchADFreeChestTime)));
}
void ShopModel::WatchForFreeChest(const ShopItemInfo& item) {
    if (GetWatchADFreeChestToday() >= _freeBox || SecondsToFreeChest() > 0) return;
    Ask<IRewardedVideos>().ShowRewardAD("RV_G_FreeChest", {this, [this, goods = item.Props()](bool isSeen) {
                                                               if (!isSeen) return;
                                                               ++info->watchADFreeChestToday;
                                                               info->lastWatchADFreeChestTime = TimeUtils::GetDateTimeStr();
                                                               DataStatic::player()->AddProp(goods, true);
                                                               DataStatic::SaveAllData();
                                                               EvtDispatcher::Trigger(Events::RefreshShopPanel);
                                                           }});
}

// ---------------------------------------------------------------- what was bought
void ShopModel::ReadLog() {
    std::istringstream entries(info->BuyProduct);
    for (std::string entry; std::getline(entries, entry, ';');) {
        if (entry.empty()) continue;
        // A product's name may hold the separator; its number and date never do.
        size_t date = entry.rfind('_'), times = date == std::string::npos || date == 0 ? std::string::npos : entry.rfind('_', date - 1);
        if (times == std::string::npos) {
            Log::Error("the shop's list of purchases has an entry that can't be read: {}", entry);
            continue;
        }
        _buyProduct.push_back({entry.substr(0, times), {std::atoi(entry.c_str() + times + 1), entry.substr(date + 1)}});
    }
}

const ProductInfo* ShopModel::GetBuyProductTimeById(const std::string& productId) const {
    for (const auto& [id, bought] : _buyProduct)
        if (id == productId) return &bought;
    return nullptr;
}

void ShopModel::UpdateBuyProductInfo(const std::string& productId) {
    if (productId.find("subscription") != std::string::npos) return;
    if (!GetBuyProductTimeById(productId)) _buyProduct.push_back({productId, {}});
    info->BuyProduct.clear();
    for (auto& [id, bought] : _buyProduct) {
        if (id == productId) ++bought.Times, bought.LastBuyTime = TimeUtils::GetDateTimeStr();
        info->BuyProduct += fmt::format("{}_{}_{};", id, bought.Times, bought.LastBuyTime);
    }
    DataStatic::playerRecord()->AddIapTimes(productId);
    Save();
}

bool ShopModel::GetShopGiftItemCanBuyById(const std::string& shopId) {
    const ShopItemInfo* item = GetShopItemInfoByShopId(shopId);
    if (!item || item->Price() < 0) return false;
    const ProductInfo* bought = GetBuyProductTimeById(item->ProductId());
    if (!bought || item->BuyTime() == -1 || bought->Times < item->BuyTime() || item->RefreshTime() == -1) return true;
    if (item->RefreshTime() < 1) return false;
    DateTime last = TimeUtils::GetDateTime(bought->LastBuyTime), now = TimeUtils::GetDateTime();
    bool isSamePeriod = item->RefreshTime() > 29 ? last.Year() == now.Year() && last.Month() == now.Month() : last.Date() == now.Date();
    if (isSamePeriod || bought->LastBuyTime.empty()) return false;
    for (auto& [id, log] : _buyProduct)
        if (id == item->ProductId()) log.Times = 0;
    return true;
}

// ---------------------------------------------------------------- what the player owns
void ShopModel::SetOfflineBonus(float value) {
    if (value < 1) return;
    info->OfflineBonus = value;
    Save();
}
void ShopModel::SetCoupons(int value) {
    if (value < 0) return;
    info->Coupons = value;
    EvtDispatcher::Trigger(Events::OnCurrencyChange, {ePropId::Coupon, false});
    Save();
}

void ShopModel::Own(ePropId purchase) {
    bool& isOwned = purchase == ePropId::Noad                 ? info->hasNoAds
                    : purchase == ePropId::OfflineMan         ? info->hasOfflineManager
                    : purchase == ePropId::TownBusinessPartner ? info->hasTownBusinessPartner
                    : purchase == ePropId::TownBattlePass     ? info->townShopInfo->hasBuyBattlePass
                    : purchase == ePropId::AquariumBattlePass ? info->hasBuyAquariumBattlePass
                    : purchase == ePropId::ChristmasPartner   ? info->hasChristmasPartner
                    : purchase == ePropId::LegoLandBattlePass ? info->hasBuyLegoLandBattlePass
                                                              : info->hasNetFishPartner;
    isOwned = true;
    if (purchase == ePropId::TownBusinessPartner) info->townShopInfo->TownBusinessPartnerFreeChest = info->townShopInfo->TownBusinessPartnerFreeCPoint = 3;
    Save();
    if (purchase == ePropId::Noad) EvtDispatcher::Trigger(Events::OnHasNoADChange, {true});
    if (purchase == ePropId::OfflineMan) EvtDispatcher::Trigger(Events::OnHasOfflineManagerChange);
}

void ShopModel::ChangeDiscountedType(int index, bool isBuy) {
    int& type = info->discountedType;
    if (isBuy) type = index;
    else if (type == 0) type = HasNoad() ? 2 : 1;
    else if (type == 3) type = HasOfflineManager() ? 0 : 4;
    else if (type == 4) type = 0;
    else if (type == 1 || type == 2) ++type;
    Save();
}
void ShopModel::ReSetLastChapterBagTime() {
    info->lastChapterBagTime.clear();
    Save();
}
void ShopModel::ResetActivityPack() {
    info->hasBuyChristmasCardsPack = info->hasBuyLegoLandWelcomePack = info->hasBuyLegoLandTycoonPack = false;
    Save();
}
bool ShopModel::IsPurchaseInProgress() { return IAPListenerCom::Inst().PurchaseInProgress(); }

// ---------------------------------------------------------------- as the advertisements ask
FreeOffer ShopModel::FreeBox() { return {TimeUtils::GetDateTime(info->lastWatchADFreeChestTime), GetWatchADFreeChestToday(), GetFreeBoxCD(), _freeBox}; }
FreeOffer ShopModel::FreeGem() {
    constexpr int CoolDown = 300, ADay = 4;
    DateTime last = TimeUtils::GetDateTime(info->lastWatchADFreeGemTime);
    return {last, PlayerRecordModel::IsEarlierDay(last, TimeUtils::GetDateTime()) ? 0 : info->watchADFreeGemToday, CoolDown, ADay};
}

bool ShopModel::HasBuyNonConsumableProduct() {
    return info->hasNoAds || info->hasOfflineManager || info->hasTownBusinessPartner || info->hasTownBuildingCardsPack || info->hasBuyAquariumBattlePass ||
           info->hasBuyLegoLandBattlePass || info->hasBuyChristmasCardsPack || info->hasChristmasPartner || info->hasBuyLegoLandWelcomePack ||
           info->hasBuyLegoLandTycoonPack || info->hasNetFishPartner || info->hasBuyNetFishWelcomePack;
}

// Nothing before the store has told its own price.
float ShopModel::NoAdPrice() {
    const ShopItemInfo* item = FindItem(_shopItems, [](const ShopItemInfo& known) { return known.ShopItemType() == ShopItemType::VipNoAD; });
    return item && !item->ProductId().empty() ? float(item->Price()) : 0;
}
