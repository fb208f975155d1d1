#include "services/revenue/Reporters.h"

#include "core/DebugMode.h"
#include "data/tables/Const.h"
#include "engine/platform/Device.h"
#include "engine/text/LetterCase.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "services/AnalyticsManager.h"
#include "services/NewId.h"
#include "services/analytics/ITrackingServices.h"
#include "services/analytics/Revenue.h"
#include "services/analytics/TrackerEvents.h"

namespace {
constexpr const char *Mediation = "max", *Dollars = "USD";

Json Parameters(std::initializer_list<std::pair<const char*, Json>> named) {
    Json all = Json::Object();
    for (const auto& [name, value] : named) all.Set(name, value);
    return all;
}
void Count(const char* event, const Json& parameters) { Service<ITrackingServices>().Log(TrackingService::Analytics, event, parameters); }
void CountSocial(const char* event, double sum, const std::string& currency) {
    if (!Mgr::analyMgr()->IsFacebookReady()) return;
    Service<ITrackingServices>().Log(TrackingService::Social, event, Parameters({{"valueToSum", double(float(sum))}, {"fb_currency", currency}}));
}
// The attribution service identifies events by tokens from the remote configuration. Returns false if the event has none.
bool CountToken(const char* event, double revenue, const std::string& currency, const char* type) {
    std::string token = DataStatic::playerRecord()->GetAdjustToken(event);
    if (token.empty()) return false;
    Json parameters = Parameters({{"revenue", revenue}, {"currency", currency}});
    if (type) parameters.Set("type", type);
    Service<ITrackingServices>().Log(TrackingService::Attribution, token, parameters);
    return true;
}

std::string OrNull(const std::string& text) { return text.empty() ? "Null" : text; }

// ---------------------------------------------------------------- ads
Json ParametersOf(const AdRevenue& ad) {
    const AdInfo& info = ad.info;
    return Parameters({{"report_from", ad.fromMax ? "applovin_max_ilrd" : "admob_pingback"},
                       {"mediation", Mediation},
                       {"report_data_version", "1"},
                       {"app_version", AppVersion},
                       {"adunit_id", OrNull(info.AdUnitId)},
                       {"adunit_name", OrNull(info.AdUnitId)},
                       {"adunit_format", OrNull(ad.format)},
                       {"id", NewId()},
                       {"currency", Dollars},
                       {"value", info.Revenue},
                       {"publisher_revenue", fmt::format("{}", info.Revenue)},
                       {"country", Service<IAdService>().CountryCode()},
                       {"precision", info.RevenuePrecision},
                       {"network_name", LowerCase(OrNull(info.NetworkName))},
                       {"network_placement_id", OrNull(info.NetworkPlacement)},
                       {"scene", ad.adScene.empty() ? OrNull(info.AdUnitId) : ad.adScene},
                       {"type", "ads"}});
}

void CountAd(const char* event, const AdRevenue& ad) {
    if (ad.info.Revenue <= 0) return;
    Count(event, ParametersOf(ad));
    CountToken(event, ad.info.Revenue * AppStatic().ADJUST_REVENUE_PER, Dollars, "ads");
    Mgr::analyMgr()->SendSingularEvent(event, Parameters({{"currency", Dollars}, {"value", ad.info.Revenue}}));
}

// Adds up the revenue of ads. Once the sum reaches the threshold, all of it is reported, and the next sum starts at 0.
void TotalAdsRevenue(const AdRevenue& ad) {
    if (ad.info.Revenue <= 0) return;
    constexpr const char* Event = Const::Total_Ads_Revenue_001;
    PlayerRecordModel& record = *DataStatic::playerRecord();
    AnalyticsManager& analytics = *Mgr::analyMgr();
    double total = record.GetAggregatedAdValue() + ad.info.Revenue;
    if (total >= double(Mgr::remoteMgr()->GetFloatValue(eRC_KEY::total_ads_revenue_threshold))) {
        Json sum = Parameters({{"currency", Dollars}, {"value", total}});
        Count(Event, sum);
        CountToken(Event, total, Dollars, nullptr);
        analytics.SendSingularEvent(Event, sum);
        if (AppStatic().IsFBAdsRevenue) analytics.FacebookLogPurchase(float(total), Dollars, Parameters({{"from", "ads"}}));
        analytics.SendAdIlrd({total, Dollars, Mediation, LowerCase(ad.info.NetworkName), ad.adScene, ad.format, ad.info.AdUnitId,
                              ad.info.NetworkPlacement, Device::Region()});
        total = 0;
    }
    record.SetAggregatedAdValue(total);
}

void AdImpression(const AdRevenue& ad) {
    if (ad.info.Revenue <= 0) return;
    CountAd("ad_impression", ad);
    CountSocial("AdImpression", ad.info.Revenue, Dollars);
}

// ---------------------------------------------------------------- purchases
IAPEventInfo::IAPType TypeOf(const PurchaseInfo& purchase) { return purchase.IsSubscription ? IAPEventInfo::IAPType::Subs : IAPEventInfo::IAPType::InApp; }

Json ParametersOf(const PurchaseInfo& purchase) {
    AppStatic().FIREBASE_REVENUE_PER = double(Mgr::remoteMgr()->GetFloatValue(eRC_KEY::FIREBASE_REVENUE_PER));
    return Parameters({{"currency", purchase.IsoCurrencyCode},
                       {"value", purchase.LocalizedPrice * AppStatic().FIREBASE_REVENUE_PER},
                       {"transactionID", purchase.TransactionId},
                       {"type", "purchase"}});
}

void SendToken(const char* event, const PurchaseInfo& purchase) {
    if (!CountToken(event, purchase.LocalizedPrice * AppStatic().ADJUST_REVENUE_PER, purchase.IsoCurrencyCode, "purchase"))
        Mgr::analyMgr()->Event(std::string("AdjustReporterNoEvent") + event, true);
}
void SendSingular(const char* event, const PurchaseInfo& purchase) {
    const char* type = IAPEventInfo::GetIapTypeName(TypeOf(purchase));
    Mgr::analyMgr()->SendSingularEvent(event, Parameters({{"product_id", purchase.ProductId}, {"value", purchase.LocalizedPrice},
                                                          {"currency", purchase.IsoCurrencyCode}, {"iap_type", type}}));
}

void WqInAppPurchase(const PurchaseInfo& purchase) {
    constexpr const char* Event = TrackerEvents::WqInAppPurchase;
    SendToken(Event, purchase);
    Count(Event, ParametersOf(purchase));
    if (AppStatic().IsFBPurchaseRevenue) CountSocial(Event, purchase.LocalizedPrice, purchase.IsoCurrencyCode);
    SendSingular(Event, purchase);
    if (purchase.ProductId.empty()) return;
    double revenue = purchase.LocalizedPrice * AppStatic().TIKTOK_REVENUE_PER;
    Mgr::analyMgr()->SendInAppPurchase({purchase.IsoCurrencyCode, revenue, purchase.ProductId, TypeOf(purchase)});
}
void WqRevenue(const PurchaseInfo& purchase) {
    SendToken(Const::wq_revenue, purchase);
    Count(Const::wq_revenue, ParametersOf(purchase));
    SendSingular(Const::wq_revenue, purchase);
}
void InAppPurchase(const PurchaseInfo& purchase) {
    SendToken(Const::in_app_purchase, purchase);
    SendSingular(Const::in_app_purchase, purchase);
}
void InAppPurchaseClone(const PurchaseInfo& purchase) { Count(Const::in_app_purchase_clone, ParametersOf(purchase)); }
}  // namespace

void Reporters::CloneOfAd(const AdRevenue& ad) { CountAd("wq_ad_impression_clone", ad); }

const std::vector<Reporters::AdReporter>& Reporters::ForAds() {
    static const std::vector<AdReporter> all{&TotalAdsRevenue, [](const AdRevenue& ad) { CountAd(Const::wq_ad_impression, ad); }, &AdImpression,
                                             [](const AdRevenue& ad) { CountAd(Const::wq_revenue, ad); }};
    return all;
}
const std::vector<Reporters::PurchaseReporter>& Reporters::ForPurchases() {
    static const std::vector<PurchaseReporter> all{&WqInAppPurchase, &WqRevenue, &InAppPurchase, &InAppPurchaseClone};
    return all;
}
