#pragma once
// The phone and its services, as start-up, worlds and shop ask them.
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IConsent : Tracked {
    virtual bool IsEeaUser() { return false; }
    virtual void Handle(bool /*isDebug*/, bool /*useLastStatus*/, Callback<void(bool)> granted) { granted(true); }
};

// The id under which the player's events are counted.
struct IPlayerId : Tracked {
    virtual bool IsOnItsWay() { return false; }
};

struct IPhone : Tracked {
    virtual void Toast(const std::string& /*message*/) {}  // a line that goes by itself
    virtual void StartRevenueReports() {}
    virtual void FindNotch() {}
    virtual void StartPushMessages() {}
    virtual void AskForNotifications() {}
    virtual void CleanNotification() {}  // the one that opened the game
    virtual void SetInstallReferrer() {}
    virtual void CheckOpenInterstitialAd() {}
    virtual bool IsShowingAd() { return false; }
};
