#pragma once
// Begins the service that finds out through whom a player came, once his id is known.
#include "engine/time/Routine.h"

class AdjustHandler : public Tracked {
public:
    void InitAnalytics(Callback<void(const std::string& network, const std::string& campaign)> attributed);

private:
    Routine WaitToPlayerRecord(Callback<void(const std::string&, const std::string&)> attributed);
};
