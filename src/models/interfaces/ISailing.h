#pragma once
// The sailing adventure: what counts for its missions, and the state of its route.
#include "engine/numbers/BigInteger.h"
#include "models/interfaces/Service.h"

struct ISailing : Tracked {
    virtual void GetMoney(const BigInteger&) {}
    virtual void CostDiamonds(int) {}
    virtual void GetConstructionCoin(const BigInteger&) {}
    virtual void UpgradeMachine(int /*times*/) {}
    virtual void UnlockManager(int /*times*/) {}
    virtual void CompleteOrder(int /*count*/) {}
    virtual void WatchAd(int /*times*/) {}
    virtual void OpenChest(int /*times*/) {}
};

struct ISailingRoute : Tracked {
    enum class Window { Closed, Opened = 4, Reward = 5 };
    virtual Window State() { return Window::Closed; }
    virtual bool IsAllEventFinish() { return true; }
    virtual bool CanGoAhead() { return false; }
    virtual bool IsHaveEventReady() { return false; }
    virtual bool HaveGetRewardMission() { return false; }
    virtual bool HasCardOf(int /*manager*/) { return false; }  // whether an uncompleted place of the route offers this manager's card
};
