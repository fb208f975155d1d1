#pragma once
// Sends events and revenue to the service that attributes revenue. It keeps everything that it gets before Initialize(), and sends it then:
// first events, then revenue of ads, then purchases.
#include <vector>

#include "services/analytics/BaseAnalytics.h"
#include "services/analytics/Revenue.h"

class SingularTrackHandler : public BaseAnalytics {
public:
    void Initialize();
    bool IsInit() const override { return _isInitialized; }
    void SendEvent(const std::string& name, const Json& parameters);  // only sends events that the remote configuration lists
    void Event(const std::string& name, const Json& parameters) override { SendEvent(name, parameters); }
    void SendAdIlrd(const AdIlrd& revenue);
    void SendInAppPurchase(const IAPEventInfo& purchase);

private:
    std::vector<std::pair<std::string, Json>> _pendingEvents;
    std::vector<AdIlrd> _pendingAdIlrdEvents;
    std::vector<IAPEventInfo> _pendingIAPEvents;
    bool _isInitialized = false;
};
