#include "services/notifications/CloudNotification.h"

#include "core/DebugMode.h"
#include "data/records/SaveManager.h"
#include "engine/platform/Device.h"
#include "engine/text/LetterCase.h"
#include "engine/time/Clock.h"
#include "engine/time/SummerTime.h"
#include "framework/MainLoop.h"
#include "framework/Mgr.h"
#include "framework/text/LocalizationManager.h"
#include "models/interfaces/IAnalytics.h"
#include "services/analytics/TrackerEvents.h"

namespace {
constexpr const char* CloudTokenKey = "cloud_message_token";

template <size_t N>
std::string Known(const char* prefix, const std::string& code, const std::string_view (&supported)[N]) {
    bool isKnown = std::find(std::begin(supported), std::end(supported), code) != std::end(supported);
    return prefix + (isKnown ? code : "misc");
}

void Follow(const char* key, const std::string& topic) {
    GameSaveManager& saves = *Mgr::saveMgr();
    std::string before = saves.GetValue(key);
    if (before == topic) return;
    DebugLog("Subscribe to topic: {}", topic);
    CloudNotification::UnsubscribeFirebaseTopic(before);
    Service<IPushService>().Subscribe(topic);
    saves.SetRecord(key, topic);
}
}  // namespace

CloudNotification& CloudNotification::Instance() { return Context::Of<CloudNotification>(); }
std::string CloudNotification::Token() { return Mgr::saveMgr()->GetValue(CloudTokenKey); }

void CloudNotification::Initialize() {
    if (std::exchange(isAsked_, true)) return;
    Service<IPushService>().Received.Add({this, &CloudNotification::OnMessageReceived});
    Service<IPushService>().GetToken([](std::string token) { MainLoop::Post([token] { Instance().OnTokenReceived(token); }); });
}

void CloudNotification::OnMessageReceived(const std::string& sender) { DebugLog("==> OnMessageReceived, sender: {}", sender.empty() ? "null" : sender); }

void CloudNotification::UnsubscribeFirebaseTopic(const std::string& topic) {
    if (!topic.empty()) Service<IPushService>().Unsubscribe(topic);
}

void CloudNotification::OnTokenReceived(const std::string& token) {
    if (token.empty()) return Log::Error("The push service has no token for this device");
    if (std::exchange(_initialized, true)) return;
    if (std::string before = Token(); before != token) {
        Json parameters = Json::Object();
        parameters.Set("data", token);
        Service<IAnalytics>().Event(before.empty() ? TrackerEvents::WqPushTokenNew : TrackerEvents::WqPushTokenUpdate, parameters);
        Mgr::saveMgr()->SetRecord(CloudTokenKey, token);
    }
    DebugLog("CloudMessageToken: {}", token);
    Follow("topic_region", RegionTopic(Device::Region()));
    Follow("topic_language", LanguageTopic(Mgr::localizationMgr()->ISOCode(), Device::Region()));
    Follow("topic_timezone", TimezoneTopic(int(Clock::LocalNow().SecondsSince(Clock::UtcNow()) / 60) - SummerTime::Minutes()));
}

// ---------------------------------------------------------------- topics
std::string CloudNotification::RegionTopic(const std::string& region) {
    static constexpr std::string_view Supported[] = {"ar", "au", "at", "by", "be", "br", "bg", "mm", "ca", "cl", "co", "cz", "dk", "eg", "fi", "fr", "de", "gr",
                                                     "hk", "hu", "in", "id", "iq", "ie", "it", "jp", "kz", "kr", "lu", "my", "mx", "nl", "nz", "no", "pe", "ph",
                                                     "pl", "pt", "ro", "ru", "sa", "sg", "sk", "za", "es", "se", "ch", "tw", "th", "tr", "ae", "gb", "us", "vn"};
    return Known("region_", LowerCase(region), Supported);
}

std::string CloudNotification::LanguageTopic(const std::string& isoCode, const std::string& region) {
    static constexpr std::string_view Supported[] = {"en", "ar", "de", "es", "fr", "hi", "in", "it", "ja", "ko", "pt", "nl",    "pl",    "sv",   "no", "da", "fi", "cs",
                                                     "hu", "el", "th", "tr", "vi", "ru", "ro", "sr", "sk", "bg", "ms", "my",    "kk",    "zh",   "zh_tw", "zh_cn", "zh_hk"};
    std::string code = LowerCase(isoCode);
    if (code == "zh-tr") code = LowerCase(region) == "hk" ? "zh_hk" : "zh_tw";
    else if (code.starts_with("zh")) code = "zh_cn";
    return Known("lang_", code, Supported);
}

std::string CloudNotification::TimezoneTopic(int minutesEastOfUtc) {
    int hours = minutesEastOfUtc / 60;
    return hours < 0 ? fmt::format("tz_gmt_minus_{}", -hours) : fmt::format("tz_gmt_plus_{}", hours);
}
