#pragma once
// The social network hears only of events that the remote configuration names, and by the names that it gives them there.
#include "services/analytics/BaseAnalytics.h"

class FacebookHandler : public BaseAnalytics {
public:
    void InitAnalytics(const std::string& appId);
    bool IsInit() const override;
    void ActivateApp() override;
    void Event(const std::string& name, const Json& parameters) override;
    void LogPurchase(float amount, const std::string& currency, const Json& parameters);

private:
    // The name under which it goes out; empty when it doesn't.
    static std::string NameOutside(const std::string& name, const Json& parameters);
};
