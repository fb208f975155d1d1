#pragma once
// Sends revenue to the video network, if the settings contain service.TikTokAppId.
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
