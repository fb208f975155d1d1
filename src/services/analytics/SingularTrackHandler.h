#pragma once
// The service that attributes revenue. What it is told before it starts waits for the start, and then goes out: events, then
// films, then purchases.
#include <vector>

#include "services/analytics/BaseAnalytics.h"
#include "services/analytics/Revenue.h"

class SingularTrackHandler : public BaseAnalytics {
public:
    void Initialize();
    bool IsInit() const override { return _isInitialized; }
    void SendEvent(const std::string& name, const Json& parameters);  // only those that the remote configuration names
    void Event(const std::string& name, const Json& parameters) override { SendEvent(name, parameters); }
    void SendAdIlrd(const AdIlrd& revenue);
    void SendInAppPurchase(const IAPEventInfo& purchase);

private:
    std::vector<std::pair<std::string, Json>> _pendingEvents;
    std::vector<AdIlrd> _pendingAdIlrdEvents;
    std::vector<IAPEventInfo> _pendingIAPEvents;
    bool _isInitialized = false;
};
