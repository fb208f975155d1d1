#pragma once
// The service that finds out through whom a player came. It begins once his id is known, and knows events by tokens.
#include "engine/time/Routine.h"
#include "services/analytics/BaseAnalytics.h"

class AdjustHandler : public BaseAnalytics {
public:
    void InitAnalytics(Callback<void(const std::string& network, const std::string& campaign)> attributed);
    bool IsInit() const override { return isAdjustInit; }
    void Event(const std::string& name, const Json& parameters) override;
    static std::string GetEvtName(const std::string& name);  // its token; the name itself where there is none

private:
    Routine WaitToPlayerRecord(Callback<void(const std::string&, const std::string&)> attributed);
    bool isAdjustInit = false;
};
