#pragma once
// Starts the service that finds out which ad led to the installation, once the player's id is known. At present, no code sends events
// through this class.
#include "engine/time/Routine.h"
#include "services/analytics/BaseAnalytics.h"

class AdjustHandler : public BaseAnalytics {
public:
    void InitAnalytics(Callback<void(const std::string& network, const std::string& campaign)> attributed);
    bool IsInit() const override { return isAdjustInit; }
    void Event(const std::string& name, const Json& parameters) override;
    static std::string GetEvtName(const std::string& name);  // the event's token, or `name` if it has none

private:
    Routine WaitToPlayerRecord(Callback<void(const std::string&, const std::string&)> attributed);
    bool isAdjustInit = false;
};
