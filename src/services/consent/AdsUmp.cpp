#include "services/consent/AdsUmp.h"

#include <chrono>

#include "core/DebugMode.h"
#include "engine/platform/Device.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "engine/text/LetterCase.h"
#include "framework/MainLoop.h"
#include "models/interfaces/IAnalytics.h"
#include "services/ads/IAdService.h"
#include "services/analytics/TrackerEvents.h"

namespace VelmAds {
namespace {
constexpr const char *KeyLastConsentStatus = "last_consent_status", *KeyCanRequestAds = "last_can_request_ads";
constexpr auto TimeOut = std::chrono::milliseconds(10000);

struct Inquiry {
    bool wasAsked = false;
    std::optional<bool> isEeaUser;
};
Inquiry& TheInquiry() { return Context::Of<Inquiry>(); }

void Keep(ConsentStatus status) {
    // The player must answer again, so delete their earlier answer.
    if (status == ConsentStatus::Required) Storage::Player().Remove(KeyCanRequestAds);
    Storage::Player().SetInt(KeyLastConsentStatus, int(status));
    DebugLog("Set LastConsentStatus to {}", int(status));
}
void Keep(const FormAnswer& answer) {
    Keep(answer.status);
    Storage::Player().SetInt(KeyCanRequestAds, answer.canRequestAds);
}

// Call it when the consent changes, because MaxADHandler passes the consent to the ad service only once, shortly after that service has started.
void NotifyAdvertisers() { Service<IAdService>().SetHasUserConsent(AdsUmp::MayRequestAds()); }

void CountConsent(const char* event, const char* name, const std::string& value) {
    Json parameters = Json::Object();
    parameters.Set(name, value);
    parameters.Set("Region", Device::Region());
    Service<IAnalytics>().Event(event, parameters);
    DebugLog("{}", event);
}

// One run of the consent flow.
struct Flow : Tracked, std::enable_shared_from_this<Flow> {
    bool hasCalledRequestCallback = false;
    Callback<void(bool)> onUmpCompleted;

    void Begin(bool debugUmp) {
        auto self = shared_from_this();
        MainLoop::PostDelayed(Callback<void()>(NoOwner, [self] { self->OnTimeOut(); }), TimeOut);
        Service<IConsentService>().Request(debugUmp, {NoOwner, [self](ConsentStatus status) { self->OnStatus(status); }}, {NoOwner, [self](int code) { self->OnError(code); }});
    }
    void OnStatus(ConsentStatus status) {
        Keep(status);
        if (std::exchange(hasCalledRequestCallback, true)) {
            DebugLog("UMP request has timeout, avoid loadAndShowForm");
            return NotifyAdvertisers();
        }
        Service<IConsentService>().LoadAndShowForm({NoOwner, [self = shared_from_this()](const FormAnswer& answer) { self->OnForm(answer); }});
    }
    void OnError(int code) {
        DebugLog("Fail to request, errorCode: {}", code);
        hasCalledRequestCallback = true;
        onUmpCompleted(false);
        CountConsent(TrackerEvents::WqUmpError, "ErrorCode", std::to_string(code));
    }
    void OnTimeOut() {
        if (std::exchange(hasCalledRequestCallback, true)) return;
        DebugLog("Request UMP timeout, trigger callback directly");
        onUmpCompleted(false);
    }
    void OnForm(const FormAnswer& answer) {
        const char* event = answer.isFirstTime ? TrackerEvents::WqUmpFirstOpen : answer.hasUmpUpdate ? TrackerEvents::WqUmpUpdate : nullptr;
        if (answer.isUmpRequired && event) CountConsent(event, "CanRequestAds", answer.canRequestAds ? "True" : "False");
        Keep(answer);
        onUmpCompleted(true);
    }
};
}  // namespace

ConsentStatus AdsUmp::LastConsentStatus() { return ConsentStatus(Storage::Player().GetInt(KeyLastConsentStatus)); }

void AdsUmp::Handle(bool debugUmp, bool useLastConsentStatus, Callback<void(bool)> onUmpCompleted) {
    TheInquiry().wasAsked = true;
    ConsentStatus last = LastConsentStatus();
    if (useLastConsentStatus && (last == ConsentStatus::NotRequired || last == ConsentStatus::Obtained)) {
        DebugLog("useLastConsentStatus, lastConsentStatus: {}, call onUmpCompleted immediately and requestUmp in background to update latest consent status", int(last));
        onUmpCompleted(true);
        auto learnt = [](ConsentStatus status) {
            Keep(status);
            NotifyAdvertisers();
        };
        auto failed = [](int code) { Log::Error("Fail to request, errorCode: {}", code); };
        Service<IConsentService>().Request(debugUmp, {NoOwner, learnt}, {NoOwner, failed});
        return;
    }
    auto flow = std::make_shared<Flow>();
    flow->onUmpCompleted = std::move(onUmpCompleted);
    flow->Begin(debugUmp);
}

bool AdsUmp::MayRequestAds() {
    ConsentStatus last = LastConsentStatus();
    if (last == ConsentStatus::Unknown) return !TheInquiry().wasAsked;  // permitted if consent wasn't requested in this session
    return last == ConsentStatus::NotRequired || Storage::Player().GetInt(KeyCanRequestAds) > 0;
}

bool AdsUmp::IsUmpRequired() { return Service<IConsentService>().IsUmpRequired(); }
std::string AdsUmp::TCString() { return Service<IConsentService>().TCString(); }
void AdsUmp::ShowUmp() {
    DebugLog("Ads Ump ShowUmp!");
    Service<IConsentService>().ShowUmp({NoOwner, [](const FormAnswer& answer) {
                                        Keep(answer);
                                        NotifyAdvertisers();
                                    }});
}
void AdsUmp::ResetUmp() {
    DebugLog("Ads Ump ResetUmp!");
    Service<IConsentService>().ResetUmp();
    Storage::Player().Remove(KeyCanRequestAds);
    Keep(ConsentStatus::Unknown);
}

bool AdsUmp::IsEeaUser() {
    static constexpr std::string_view EeaCountries[] = {"AT", "BE", "BG", "CZ", "CY", "DK", "DE", "EE", "EL", "ES", "FI", "FR", "HR", "HU",
                                                        "IE", "IT", "LV", "LT", "LU", "MT", "NL", "PL", "PT", "RO", "SI", "SK", "SE", "UK"};
    if (DataStatic::isDebuggerModel()) return false;
    auto& known = TheInquiry().isEeaUser;
    if (!known) {
        std::string region = UpperCase(Device::Region());
        if (region == "GB") region = "UK";  // EeaCountries uses UK instead of GB, and EL instead of GR
        if (region == "GR") region = "EL";
        known = std::ranges::count(EeaCountries, region) > 0;
    }
    return *known;
}

}  // namespace VelmAds
