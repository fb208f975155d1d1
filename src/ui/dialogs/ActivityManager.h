#pragma once
// Opens panels for the player at the start of the game and when a new day begins: gifts and offers, one after another.
#include "engine/time/DateTime.h"

enum class ActivityType { SevenDayLogin, SubscriptionSign, Vip, GiftBag };

// Lets ActivityManager open a panel. Define it in any .cpp, with a function that returns whether it opened something:
//
//     static const Greeting sign(ActivityType::SubscriptionSign, [] { return CanSign() && Mgr::uiMgr()->Add<SubscriptionSignPanel>(); });
//
// After the player has closed the panel, call ActivityManager::Inst().NextActivityUI() to open the next one. If no other panel should
// follow, set AppStatic().CanFocusMachine = true instead, so that the camera moves to a machine.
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
    void Skip();  // after this, ActivityManager opens no panels; for tools and tests

private:
    void Show(int step);
    int step_ = -1;  // -1: not begun yet
    DateTime greeted_;
};
