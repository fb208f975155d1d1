#include "services/analytics/FacebookHandler.h"

#include "core/DebugMode.h"
#include "framework/AppStatic.h"
#include "services/analytics/ITrackingServices.h"

void FacebookHandler::InitAnalytics(const std::string& appId) {
    Service<ITrackingServices>().StartSocial(appId, {this, &FacebookHandler::ActivateApp});
}

bool FacebookHandler::IsInit() const { return Service<ITrackingServices>().IsSocialReady(); }

void FacebookHandler::ActivateApp() {
    if (IsInit()) Service<ITrackingServices>().Log(TrackingService::Social, "activate");
}

void FacebookHandler::LogPurchase(float amount, const std::string& currency, const Json& parameters) {
    DebugLog("[FacebookHandler] ==> Purchased logPurchase {} + currency {}", amount, currency);
    Json purchase = parameters;
    purchase.Set("amount", double(amount));
    purchase.Set("currency", currency);
    Service<ITrackingServices>().Log(TrackingService::Social, "purchase", purchase);
}

void FacebookHandler::Event(const std::string& name, const Json& parameters) {
    std::string outside = SocialEventName(name, parameters);
    if (outside.empty()) return;
    Json weight = Json::Object();
    weight.Set("valueToSum", 0.1);
    Service<ITrackingServices>().Log(TrackingService::Social, outside, weight);
    Service<ITrackingServices>().Log(TrackingService::Analytics, "Firebase" + outside);
    DebugLog("<color=#E3FF92>Send Facebook Event : {}</color>", outside);
}

// Whether `parameters` contains all values of `set`, and maybe others.
static bool Matches(const Json& set, const Json& parameters) {
    return std::all_of(set.Members().begin(), set.Members().end(), [&](const Json::Member& wanted) {
        return parameters.Has(wanted.Key) && TextOf(parameters[wanted.Key]) == TextOf(wanted.Value);
    });
}

std::string FacebookHandler::SocialEventName(const std::string& name, const Json& parameters) {
    for (const Json& entry : AppStatic().FacebookEventsConfigJsonData["events"].Items()) {
        if (!entry.Has("eventName") || TextOf(entry["eventName"]) != name) continue;
        DebugLog("Found Event: {}", name);
        std::vector<std::string> names;
        for (const Json& sendName : entry["sendName"].Items()) {
            if (sendName.Type() == Json::Kind::Text) names.push_back(sendName.AsText());
            else Log::Error("sendName List Not String: {}", sendName.ToText());
        }
        if (entry["sendName"].Type() != Json::Kind::List) Log::Error("Event '{}' Lack 'sendName' Or Type Error!", name);
        if (parameters.Size() == 0) return names.empty() ? name : names[0];
        size_t place = 0;
        for (const Json& set : entry["params"].Items()) {
            if (set.Type() != Json::Kind::Object) continue;
            if (Matches(set, parameters)) return place < names.size() ? names[place] : name;
            ++place;
        }
        DebugLog("Is Match Event : False");
        return "";  // don't check later entries for this event: only the first one counts
    }
    DebugLog("<color=green>Event {} Not Found.</color>", name);
    return "";
}
