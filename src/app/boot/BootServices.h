#pragma once
// What start-up and the chapter controller ask of features that come later. Each answer here is the one of a game without
// them; see models/neighbours/Neighbour.h for how a feature takes its place.
#include "engine/time/Callback.h"
#include "models/neighbours/Neighbour.h"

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

// The steps of a chapter's scene, in the order in which they are taken.
struct IChapterSteps : Tracked {
    virtual void StartOrders() {}
    virtual void StartMergeGems() {}
    virtual void CountRevenue() {}
    virtual void PlaceManagers() {}
    virtual void BuildRooms() {}
    virtual void AddNewerTutorial() {}
};
