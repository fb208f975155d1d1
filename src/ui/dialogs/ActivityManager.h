#pragma once
// Greets the player when play begins: gifts and offers, one after another, once a day.
#include "engine/time/DateTime.h"

enum class ActivityType { SevenDayLogin, SubscriptionSign, Vip, GiftBag };

// A panel that greets. In its .cpp; show answers whether it opened anything:
//
//     static const Greeting sign(ActivityType::SubscriptionSign, [] { return CanSign() && Mgr::uiMgr()->Add<SubscriptionSignPanel>(); });
//
// When it closes, it says ActivityManager::Inst().NextActivityUI(), or ends the chain by AppStatic().CanFocusMachine = true.
class Greeting {
public:
    Greeting(ActivityType step, bool (*show)());
    Greeting(const Greeting&) = delete;
};

class ActivityManager {
public:
    static ActivityManager& Inst();
    void InspectActivity();
    void NextActivityUI();
    void Skip();  // before the game begins, for tools and tests: nobody stands in their way

private:
    void Show(int step);
    int step_ = -1;  // -1: nobody was greeted yet
    DateTime greeted_;
};
