#pragma once
// A local replacement for the tracking services. It sends nothing. With PhoneSetup::writesEvents, it writes each event as a line into
// analytics.jsonl in the player's folder. When this file exceeds MaxBytes, it replaces analytics.before.jsonl.
#include <fstream>

#include "engine/time/Routine.h"
#include "services/analytics/ITrackingServices.h"

class EventFile : public ITrackingServices {
public:
    static constexpr size_t MaxBytes = 1 << 20;
    void CheckAnalytics(std::function<void(bool)> checked) override;
    void FindPlayerId(std::function<void(std::string)> found) override;
    void StartSocial(const std::string& appId, Callback<void()> ready) override;
    bool IsSocialReady() override { return isSocialReady_; }
    void StartAttribution(const std::string& appToken, const Json& parameters, Callback<void(const std::string&, const std::string&)> attributed) override;
    void Log(const char* service, const std::string& event, const Json& parameters) override;

private:
    Routine BecomeReady(Callback<void()> ready);
    Routine Attribute(Callback<void(const std::string&, const std::string&)> attributed);
    void Open();
    std::ofstream file_;
    size_t bytes_ = 0;
    bool isSocialReady_ = false;
};
