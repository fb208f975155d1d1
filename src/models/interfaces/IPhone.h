#pragma once
// The phone and its services, as the rest of the game uses them.
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IConsent : Tracked {
    virtual bool IsEeaUser() { return false; }
    virtual void Handle(bool /*isDebug*/, bool /*useLastStatus*/, Callback<void(bool)> granted) { granted(true); }
};

// The player's id in analytics.
struct IPlayerId : Tracked {
    virtual bool IsPending() { return false; }
};

struct IPhone : Tracked {
    virtual void Toast(const std::string& /*message*/) {}  // shows a message that disappears automatically
    virtual void StartRevenueReports() {}
    virtual void FindNotch() {}
    virtual void StartPushMessages() {}
    virtual void AskForNotifications() {}
    virtual void CleanNotification() {}  // cancels all notifications, and counts the one that opened the game
    virtual void SetInstallReferrer() {}
    virtual void CheckOpenInterstitialAd() {}
    virtual bool IsShowingAd() { return false; }
};
