#include "framework/RemoteConfigManager.h"

#include <charconv>

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "engine/assets/Settings.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "engine/numbers/NumberText.h"
#include "engine/platform/Device.h"
#include "engine/text/LetterCase.h"
#include "framework/AppStatic.h"

namespace {
// Takes the service's values from remote.json in the player's folder, so that testers can set them. Without a value there, no ads interrupt
// the player.
class LocalService : public IRemoteConfigService {
public:
    void Fetch(std::function<void()> done) override {
        std::ifstream file(Device::PlayerFolder() + "/remote.json");
        std::string text{std::istreambuf_iterator<char>(file), {}};
        if (!text.empty()) {
            std::string error;
            if (auto parsed = Json::Parse(text, &error))
                values_ = *parsed;
            else
                Log::Error("remote.json can't be read: {}", error);
        }
        done();
    }
    std::optional<std::string> Get(const std::string& key) override {
        if (!values_.Has(key)) return key == "INT_OPEN" ? std::optional<std::string>("0") : std::nullopt;
        const Json& value = values_[key];
        return value.Type() == Json::Kind::Text ? value.AsText() : value.ToText();
    }

private:
    Json values_;
};
}  // namespace

std::unique_ptr<IRemoteConfigService> MakeLocalRemoteConfig() { return std::make_unique<LocalService>(); }

namespace CFramework {

RemoteConfigManager::RemoteConfigManager(std::unique_ptr<IRemoteConfigService> service) : service_(std::move(service)) {}

std::string RemoteConfigManager::NameOf(eRC_KEY key) { return std::string(EnumName(key)); }

void RemoteConfigManager::Init() {
    using K = eRC_KEY;
    auto set = [this](K key, Default value) { defaults[NameOf(key)] = std::move(value); };
    for (K key : {K::AND_RV_ID, K::AND_INT_ID, K::MAIL_URL, K::recommendedGameUrl, K::THINKINGDATA_SERVERURL}) set(key, Settings::Text("remote." + NameOf(key)));
    for (K key : {K::APP_ADJUST_EVENTS, K::SHOP_IAP_PRODUCTIDS, K::TAICHIV5, K::AnzuConfigSetting, K::FacebookEventsConfig}) set(key, Settings::Document(NameOf(key)));
    for (K key : {K::SingularEventsConfig, K::GiftCodeConfig}) set(key, std::string());
    const std::pair<K, int> ints[] = {{K::INT_OPEN, 1}, {K::CHECK_NETWORK, 1}, {K::com_VersionId, 2}, {K::app_MixRevenueThreshold, 1}, {K::FB_ADS_REVENUE, 0},
                                      {K::FB_PURCHASE_REVENUE, 0}, {K::seafood_recycling, 0}, {K::rate_url, 0}, {K::tutorial_openorder, 5},
                                      {K::open_sailingadventure, 3}, {K::visual_adventure, 3}, {K::interad_limitcount, 300}, {K::login_activity, 0}, {K::AnzuOpen, 1}};
    for (auto [key, value] : ints) set(key, value);
    const std::pair<K, float> floats[] = {{K::INT_GAP, 180.0f}, {K::FIREBASE_REVENUE_PER, 1.0f}, {K::ADJUST_REVENUE_PER, 1.0f}, {K::TIKTOK_REVENUE_PER, 1.0f},
                                          {K::total_ads_revenue_threshold, 0.01f}, {K::AdRevenueValue, 1.0f}};
    for (auto [key, value] : floats) set(key, value);
    const std::pair<K, bool> bools[] = {{K::BI_ADMOB_SELF_REV, false}, {K::ads_UmpTestMode, false}, {K::ads_UmpEnabled, true}, {K::test_ads_UmpEnabled, true},
                                        {K::ads_UmpUseLastConsentStatus, true}, {K::ads_RevenueEventPersistence, true}, {K::easter_egg_open, false},
                                        {K::recommendedGame, false}, {K::GiftCodeOpen, false}, {K::THINKINGDATA_STRATEGY, true}};
    for (auto [key, value] : bools) set(key, value);

    lateOnTimeOut = SupportBehavior::AddCallbackAfter_Coroutine(5, {this, &RemoteConfigManager::OnTimeOut}, false);
    Ref<RemoteConfigManager> self = this;
    service_->Fetch([self] {
        MainThread::Post([self] {
            if (self) self->OnServiceAnswer();
        });
    });
}

void RemoteConfigManager::OnTimeOut() {
    DebugLog("FirebaseRemoteConfig Fetch TimeOut");
    OnFetched(false, true);
}

void RemoteConfigManager::OnServiceAnswer() {
    DebugLog("FirebaseRemoteConfig Fetch Success");
    OnFetched(true, true);
    lateOnTimeOut.Stop();
}

void RemoteConfigManager::OnFetched(bool isFetched, bool active) {
    if (isFetched) {
        isFetch = true;
        EvtDispatcher::Trigger(Events::OnRCRefresh);
    }
    isActive = active;
    DebugLog("On RemoteConfig Fetched:{}  Active:{}", isFetch ? "True" : "False", isActive ? "True" : "False");
    EvtDispatcher::Trigger(Events::OnRCFetched);
    AppStatic().GetRemoteConfigValue = true;
}

std::string RemoteConfigManager::OnPlatform(const std::string& key) const { return defaults.contains(key) ? key : "AND_" + key; }

std::optional<std::string> RemoteConfigManager::Find(const std::string& key, const char* kind) {
    if (isFetch)
        if (auto value = service_->Get(key)) return value;
    auto found = defaults.find(key);
    if (found == defaults.end()) {
        Log::Error("Try to get a unavailble {} value!", kind);
        return std::nullopt;
    }
    return std::visit(
        [](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::string>) return value;
            else if constexpr (std::is_same_v<T, bool>) return value ? "True" : "False";
            else return fmt::format("{}", value);
        },
        found->second);
}

std::string RemoteConfigManager::GetStringValue(const std::string& key) { return Find(key, "string").value_or("0"); }

template <class T>
static std::optional<T> Read(const std::string& text) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size() || !std::isfinite(double(value))) return std::nullopt;
    return value;
}

// Returns the default if the value isn't a number.
template <class T>
T RemoteConfigManager::Number(const std::string& key, const char* kind) {
    auto text = Find(key, kind);
    if (!text) return T(0);
    if (auto value = Read<T>(*text)) return *value;
    // Also accepts "3.0" for a whole number.
    if (auto value = Read<double>(*text); std::is_integral_v<T> && value && std::abs(*value) < 9e18) return T(*value);
    Log::Error("the remote value of {} isn't a number or is out of range; using the built-in default", key);
    auto found = defaults.find(key);
    if (found == defaults.end()) return T(0);
    if (auto* i = std::get_if<int>(&found->second)) return T(*i);
    if (auto* f = std::get_if<float>(&found->second)) return T(*f);
    return T(0);
}
int64_t RemoteConfigManager::GetLongValue(const std::string& key) { return Number<int64_t>(key, "long"); }
float RemoteConfigManager::GetFloatValue(const std::string& key) { return Number<float>(key, "float"); }
double RemoteConfigManager::GetDoubleValue(const std::string& key) { return Number<double>(key, "double"); }

bool RemoteConfigManager::GetBoolValue(const std::string& key) {
    std::string text = LowerCase(Find(key, "bool").value_or(""));
    return text == "true" || text == "1";
}

}  // namespace CFramework
