#pragma once
// Reports purchases and the revenue of ads to the network that service.TikTokAppId belongs to. Does nothing without that setting.
#include "services/analytics/BaseAnalytics.h"
#include "services/analytics/Revenue.h"

class TikTokTrackHandler : public BaseAnalytics {
public:
    void InitAnalytics(const std::string& tikTokAppId);
    bool IsInit() const override { return available; }
    void SendAdIlrd(const AdIlrd& revenue);
    void SendInAppPurchase(const IAPEventInfo& purchase);

private:
    bool available = false;
};
