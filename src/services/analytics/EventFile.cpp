#include "services/analytics/EventFile.h"

#include <filesystem>

#include "engine/platform/Device.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "services/LocalPhone.h"
#include "services/NewId.h"
#include "services/PhoneSetup.h"

void EventFile::CheckAnalytics(std::function<void(bool)> checked) {
    OnOtherThread(*this, 0.05f, [checked, isAvailable = PhoneSetup::Get().analyticsStarts] { checked(isAvailable); });
}

void EventFile::FindPlayerId(std::function<void(std::string)> found) {
    constexpr const char* Key = "analytics_player_id";
    KeyValueStore& store = Storage::Player();
    if (!store.Has(Key)) store.Set(Key, NewId());
    OnOtherThread(*this, 0.1f, [found, id = *store.Get(Key)] { found(id); });
}

void EventFile::StartSocial(const std::string&, Callback<void()> ready) { BecomeReady(std::move(ready)); }

Routine EventFile::BecomeReady(Callback<void()> ready) {
    co_await RealSeconds(PhoneSetup::Get().socialSeconds);
    isSocialReady_ = true;
    ready();
}

void EventFile::StartAttribution(const std::string&, const Json& parameters, Callback<void(const std::string&, const std::string&)> attributed) {
    Log(TrackingService::Attribution, "start", parameters);
    Attribute(std::move(attributed));
}

Routine EventFile::Attribute(Callback<void(const std::string&, const std::string&)> attributed) {
    co_await RealSeconds(PhoneSetup::Get().attributionSeconds);
    attributed(PhoneSetup::Get().installNetwork, PhoneSetup::Get().installCampaign);
}

void EventFile::Open() {
    if (Device::PlayerFolder().empty()) return;  // without a player's folder, events aren't written
    std::string path = Device::PlayerFolder() + "/analytics.jsonl";
    std::error_code none;
    if (file_.is_open()) {
        file_.close();
        std::filesystem::rename(path, Device::PlayerFolder() + "/analytics.before.jsonl", none);
    }
    file_.open(path, std::ios::app);
    bytes_ = size_t(std::max<std::streamoff>(0, file_.tellp()));
}

void EventFile::Log(const char* service, const std::string& event, const Json& parameters) {
    if (!PhoneSetup::Get().writesEvents) return;
    Json line = Json::Object();
    line.Set("service", service);
    line.Set("event", event);
    line.Set("parameters", parameters);
    if (!file_.is_open() || bytes_ > MaxBytes) Open();
    std::string text = line.ToText() + "\n";
    file_ << text << std::flush;
    bytes_ += text.size();
}
