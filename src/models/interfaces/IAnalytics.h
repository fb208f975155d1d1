#pragma once
// The analytics service, as the rest of the game uses it.
#include <string>

#include "engine/data/Json.h"
#include "models/interfaces/Service.h"

struct IAnalytics : Tracked {
    virtual void Event(const std::string& /*name*/, const Json& /*parameters*/ = Json::Object()) {}
    virtual void EventOfDay(const std::string& /*name*/) {}  // adds the gift calendar's day, as it was when the game started
    virtual void EventWith(const std::string& /*name*/, const std::string& /*extra*/) {}
    void LevelReached(const std::string& name, int level) { Event(name, Json::Object().Set("Lv", fmt::format("Lv_{}", level))); }
};
