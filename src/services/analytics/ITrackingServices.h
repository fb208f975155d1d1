#pragma once
// The external services that receive the game's events: analytics, a social network, attribution of installations, attribution of revenue,
// and a video network. This default implementation sends nothing.
#include <functional>

#include "engine/data/Json.h"
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

namespace TrackingService {
constexpr const char *Analytics = "analytics", *Social = "social", *Attribution = "attribution", *Revenue = "revenue", *Video = "video";
}

struct ITrackingServices : Tracked {
    // CheckAnalytics() and FindPlayerId() may call back on any thread.
    virtual void CheckAnalytics(std::function<void(bool isAvailable)> checked) { checked(false); }
    virtual void FindPlayerId(std::function<void(std::string id)> /*found*/) {}
    virtual void StartSocial(const std::string& /*appId*/, Callback<void()> /*ready*/) {}
    virtual bool IsSocialReady() { return false; }
    // `parameters` contains ids of the player and the device.
    virtual void StartAttribution(const std::string& /*appToken*/, const Json& /*parameters*/,
                                  Callback<void(const std::string& network, const std::string& campaign)> /*attributed*/) {}
    virtual void Log(const char* /*service*/, const std::string& /*event*/, const Json& /*parameters*/ = Json::Object()) {}
};
