#pragma once
// What the badge rules ask of features that come later. Each answer here is the one of a game without them: nothing waits.
// See models/neighbours/Neighbour.h for how a feature takes its place.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"
#include "models/neighbours/Neighbour.h"

struct ITopMissions : Tracked {
    virtual bool IsAnyFinished() { return false; }  // of those shown at the top, chosen anew
};

// The book in which the player collects a reward for each product. Its pages are his records; without the book no product
// is announced, so that none is missed when it comes.
struct ICollectionBook : Tracked {
    virtual bool IsThere() { return false; }
    virtual void ShowNewProduct(GameType /*world*/, int /*seafood*/, int /*level*/) {}
    virtual bool HasFinishTutorial() { return true; }
    virtual void AddTutorial() {}
};

// What the shop gives for an advertisement, and what a business partner leaves there.
struct IFreeOffers : Tracked {
    struct Daily {
        DateTime last;  // when it was taken
        int today = 0, limit = 0;
        int coolDown = 0;  // seconds
    };
    virtual Daily FreeGem() { return {}; }
    virtual Daily FreeChest() { return {}; }
    virtual std::optional<DateTime> LastEventGift(GameType) { return std::nullopt; }  // none: that world gives nothing
    virtual bool CanTownBusinessPartnerFreeChest() { return false; }
    virtual bool CanTownBusinessPartnerFreeCPoint() { return false; }
    virtual int GetLegoLandRevenueADCount() { return 3; }
};

struct ITownBuildings : Tracked {
    struct Building {
        bool isMaxLv = false, isEvolveLv = false, isUnlock = false;
        bool hasPlace = false;  // the town has room for one of its kind
        BigInteger pieces, levelUpCost;
    };
    virtual std::vector<Building> Current() { return {}; }     // of the town that the player is in
    virtual BigInteger GetIncome(int /*town*/) { return {}; }  // since the last visit
};

struct IChristmasMissions : Tracked {
    virtual bool CanGetReward() { return false; }
};

struct INetFishUpgrades : Tracked {
    struct Line {
        int lv = 0, maxLv = 0, cost = 0;  // in pearls
    };
    virtual std::vector<Line> Lines() { return {}; }
};

struct ISailingRoute : Tracked {
    enum class Window { Closed, Opened = 4, Reward = 5 };
    virtual Window State() { return Window::Closed; }
    virtual bool IsAllEventFinish() { return true; }
    virtual bool CanGoAhead() { return false; }
    virtual bool IsHaveEventReady() { return false; }
    virtual bool HaveGetRewardMission() { return false; }
};
