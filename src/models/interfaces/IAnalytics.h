#pragma once
// What the models tell the analytics service.
#include <string>

#include "engine/data/Json.h"
#include "models/interfaces/Service.h"

struct IAnalytics : Tracked {
    virtual void Event(const std::string& /*name*/, const Json& /*parameters*/ = Json::Object()) {}
    virtual void EventOfDay(const std::string& /*name*/) {}  // with the number of days signed up
    virtual void EventWith(const std::string& /*name*/, const std::string& /*extra*/) {}
    void LevelReached(const std::string& name, int level) { Event(name, Json::Object().Set("Lv", fmt::format("Lv_{}", level))); }
};
