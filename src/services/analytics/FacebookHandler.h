#pragma once
// Sends events to the social network. The remote configuration lists which events Event() sends, and under which names.
#include "services/analytics/BaseAnalytics.h"

class FacebookHandler : public BaseAnalytics {
public:
    void InitAnalytics(const std::string& appId);
    bool IsInit() const override;
    void ActivateApp() override;
    void Event(const std::string& name, const Json& parameters) override;
    void LogPurchase(float amount, const std::string& currency, const Json& parameters);

private:
    // The event's name for the social network; empty if it isn't sent.
    static std::string SocialEventName(const std::string& name, const Json& parameters);
};
