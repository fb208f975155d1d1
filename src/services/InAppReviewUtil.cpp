#include "services/InAppReviewUtil.h"

#include "engine/assets/Settings.h"
#include "engine/platform/Device.h"
#include "engine/time/Routine.h"
#include "services/PhoneSetup.h"
#include "services/analytics/ITrackingServices.h"

namespace {
// This machine has no review window, so the request is logged instead.
struct Store : Tracked {
    Routine OpenReview(Callback<void()> fallCallback) {
        Log::Info("OpenAndroidReview Start!");
        co_await RealSeconds(0.2f);
        bool isShown = PhoneSetup::Get().reviewWorks;
        Json parameters = Json::Object();
        parameters.Set("isShown", isShown);
        Service<ITrackingServices>().Log("store", "review", parameters);
        if (!isShown) fallCallback();
        Log::Info("OpenAndroidReview End!");
    }
};
}  // namespace

void InAppReviewUtil::OpenReview(Callback<void()> fallCallback) { Context::Of<Store>().OpenReview(std::move(fallCallback)); }

bool InAppReviewUtil::HasStorePage() { return !Settings::Text("service.STORE_URL").empty(); }
void InAppReviewUtil::OpenStorePage() {
    Service<ITrackingServices>().Log("store", "page");
    if (const std::string& page = Settings::Text("service.STORE_URL"); !page.empty()) Device::OpenLink(page);
}
