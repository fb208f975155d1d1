#pragma once
// Sends events to the analytics service, with the parameters as texts. It also finds the player's id, which other services wait for.
#include "engine/time/Routine.h"
#include "services/analytics/BaseAnalytics.h"

class FirebaseHandler : public BaseAnalytics {
public:
    void InitAnalytics();
    bool IsInit() const override { return available; }
    bool IsIdPending() const;
    void Event(const std::string& name, const Json& parameters) override;
    void TutorialBegin() override;
    void AchievedLevel(int l) override;

private:
    void OnChecked(bool isAvailable);
    Routine WaitToPlayerRecord();
    void OnPlayerId(const std::string& id);
    bool available = false, hasAskedForId_ = false;
};
