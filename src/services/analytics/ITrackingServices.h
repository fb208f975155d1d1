#pragma once
// The services outside that count what happens in the game: one for analytics, a social network, one that attributes installs, one
// that attributes revenue, and a video network. Nobody behind it: none is ready.
#include <functional>

#include "engine/data/Json.h"
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

namespace TrackingService {
constexpr const char *Analytics = "analytics", *Social = "social", *Attribution = "attribution", *Revenue = "revenue", *Video = "video";
}

struct ITrackingServices : Tracked {
    // The answers of these two come on any thread.
    virtual void CheckAnalytics(std::function<void(bool isAvailable)> checked) { checked(false); }
    virtual void FindPlayerId(std::function<void(std::string id)> /*found*/) {}
    virtual void StartSocial(const std::string& /*appId*/, Callback<void()> /*ready*/) {}
    virtual bool IsSocialReady() { return false; }
    // The parameters go with everything that it reports.
    virtual void StartAttribution(const std::string& /*appToken*/, const Json& /*parameters*/,
                                  Callback<void(const std::string& network, const std::string& campaign)> /*attributed*/) {}
    virtual void Log(const char* /*service*/, const std::string& /*event*/, const Json& /*parameters*/ = Json::Object()) {}
};
