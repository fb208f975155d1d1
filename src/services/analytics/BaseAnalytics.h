#pragma once
// One of the services to which the game's events go. Without parameters means an event with its name alone.
#include <string>

#include "engine/data/Json.h"
#include "engine/scene/Ref.h"

class BaseAnalytics : public Tracked {
public:
    virtual bool IsInit() const = 0;
    virtual void Event(const std::string& /*name*/, const Json& /*parameters*/) {}
    virtual void ActivateApp() {}
    virtual void TutorialBegin() {}
};

// A parameter as text, for services that take no numbers: 100, 0.5, True.
std::string TextOf(const Json& parameter);
