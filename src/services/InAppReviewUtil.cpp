#include "services/InAppReviewUtil.h"

#include "engine/assets/Settings.h"
#include "engine/platform/Device.h"
#include "services/PhoneSetup.h"
#include "services/analytics/IMeasuringServices.h"

// There is no such window on this machine: that it was asked for is written down.
void InAppReviewUtil::OpenReview(Callback<void()> fallCallback) {
    Json parameters = Json::Object();
    parameters.Set("isShown", PhoneSetup::Get().reviewWorks);
    Ask<IMeasuringServices>().Log("store", "review", parameters);
    if (!PhoneSetup::Get().reviewWorks) fallCallback();
}

void InAppReviewUtil::OpenStorePage() {
    Ask<IMeasuringServices>().Log("store", "page");
    if (const std::string& page = Settings::Text("service.STORE_URL"); !page.empty()) Device::OpenLink(page);
}
