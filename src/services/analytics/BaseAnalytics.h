#pragma once
// Base of the classes that send the game's events to external services.
#include <string>

#include "engine/data/Json.h"
#include "engine/scene/Ref.h"

class BaseAnalytics : public Tracked {
public:
    virtual bool IsInit() const = 0;
    virtual void Event(const std::string& /*name*/, const Json& /*parameters*/) {}
    virtual void LevelStart(int /*level*/, int /*attempt*/) {}
    virtual void LevelComplete(int /*level*/, int /*attempt*/) {}
    virtual void LevelRestart(int /*level*/, int /*attempt*/) {}
    virtual void LevelFail(int /*level*/, int /*attempt*/) {}
    virtual void ActivateApp() {}
    virtual void TutorialBegin() {}
    virtual void AchievedLevel(int l) { Event("Level", std::to_string(l)); }
    void Purchased(float money, int id) { Event("Purchased", fmt::format("{}_{}", id, money)); }
    void Rate(int star) { Event("Rate", std::to_string(star)); }
    void ShowRate() { Event("ShowRate", Json::Object()); }
    void TutorialFinish() { Event("TutorialFinish", Json::Object()); }

protected:
    void Event(const std::string& name, const std::string& text) {
        Json parameters = Json::Object();
        parameters.Set(name, text);
        Event(name, parameters);
    }
};

// Formats a parameter as text, for example 100, 0.5 or True.
std::string TextOf(const Json& parameter);
