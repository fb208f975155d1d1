#include "services/analytics/TikTokTrackHandler.h"

#include "core/DebugMode.h"
#include "services/analytics/ITrackingServices.h"

static void LogToVideoService(const char* event, const Json& parameters) { Service<ITrackingServices>().Log(TrackingService::Video, event, parameters); }

void TikTokTrackHandler::InitAnalytics(const std::string& tikTokAppId) {
    if (tikTokAppId.empty()) return;
    available = true;
    Json modes = Json::Object();
    for (const char* mode : {"sandbox", "debugLog"}) modes.Set(mode, DataStatic::isDebuggerModel());
    LogToVideoService("initialize", modes);
}

void TikTokTrackHandler::SendAdIlrd(const AdIlrd& r) {
    if (!available) return;
    Json parameters = Json::Object();
    parameters.Set("revenue", r.amount);
    const std::pair<const char*, const std::string&> texts[] = {{"currency", r.currency}, {"mediation", r.mediation}, {"network", r.network},
                                                                {"adScene", r.adScene}, {"adType", r.adType}, {"adUnitId", r.adUnitId},
                                                                {"adPlacementId", r.adPlacementId}, {"countryCode", r.countryCode}};
    for (const auto& [name, value] : texts) parameters.Set(name, value);
    LogToVideoService("sendAdIlrd", parameters);
}

void TikTokTrackHandler::SendInAppPurchase(const IAPEventInfo& purchase) {
    if (!available) return;
    Json parameters = Json::Object();
    parameters.Set("revenue", purchase.Revenue);
    parameters.Set("currency", purchase.Currency);
    parameters.Set("productId", purchase.ProductId);
    parameters.Set("iapType", IAPEventInfo::GetIapTypeName(purchase.IapType));
    LogToVideoService("sendInAppPurchase", parameters);
}
