#include "services/analytics/SingularTrackHandler.h"

#include "core/DebugMode.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "services/analytics/ITrackingServices.h"

static void LogToRevenueService(const std::string& event, const Json& parameters) { Service<ITrackingServices>().Log(TrackingService::Revenue, event, parameters); }
static std::string OrDollars(const std::string& currency) { return currency.empty() ? "USD" : currency; }

void SingularTrackHandler::Initialize() {
    if (std::exchange(_isInitialized, true)) return;
    Json user = Json::Object();
    user.Set("id", DataStatic::values().FUID);
    LogToRevenueService("start", user);
    for (const auto& [name, parameters] : std::exchange(_pendingEvents, {})) {
        DebugLog("Send pending event, eventName: {}", name);
        SendEvent(name, parameters);
    }
    for (const AdIlrd& revenue : std::exchange(_pendingAdIlrdEvents, {})) SendAdIlrd(revenue);
    for (const IAPEventInfo& purchase : std::exchange(_pendingIAPEvents, {})) SendInAppPurchase(purchase);
}

void SingularTrackHandler::SendEvent(const std::string& name, const Json& parameters) {
    if (!_isInitialized) {
        _pendingEvents.emplace_back(name, parameters);
        return;
    }
    const Json& known = AppStatic().SingularEventsConfigJsonData[name];
    if (known.Type() != Json::Kind::Text || known.AsText().empty()) return;
    DebugLog("The event {} is sent as {}", name, known.AsText());
    if (parameters["value"].Type() != Json::Kind::Double) return LogToRevenueService(name, parameters);
    Json attributes = parameters;  // here "value" is a Double, so the event is sent as revenue
    attributes.Remove("value");
    attributes.Remove("currency");
    Json revenue = Json::Object();
    revenue.Set("currency", OrDollars(parameters["currency"].AsText()));
    revenue.Set("amount", parameters["value"]);
    revenue.Set("attributes", attributes);
    LogToRevenueService(known.AsText(), revenue);
}

void SingularTrackHandler::SendAdIlrd(const AdIlrd& revenue) {
    if (!_isInitialized) return _pendingAdIlrdEvents.push_back(revenue);
    Json parameters = Json::Object();
    parameters.Set("mediation", revenue.mediation);
    parameters.Set("currency", OrDollars(revenue.currency));
    parameters.Set("amount", revenue.amount);
    LogToRevenueService("ad_revenue", parameters);
}

void SingularTrackHandler::SendInAppPurchase(const IAPEventInfo& purchase) {
    if (!_isInitialized) return _pendingIAPEvents.push_back(purchase);
    Json parameters = Json::Object();
    parameters.Set("currency", OrDollars(purchase.Currency));
    parameters.Set("amount", purchase.Revenue);
    parameters.Set("productSKU", purchase.ProductId.empty() ? "unknown" : purchase.ProductId);
    LogToRevenueService("purchase", parameters);
}
