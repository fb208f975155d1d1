/*
 * Checks that NotificationManager plans messages only with permission. Phone stands in for the
 * device: the test grants permission by setting a field, and planned messages collect in a string.
 * The test first goes through the calls without a service and without permission, then grants
 * permission, and CheckInit() completes the pending change.
 */
#include "framework/NotificationManager.h"

#include <gtest/gtest.h>

#include "core/EvtDispatcher.h"
#include "engine/Context.h"

namespace {
struct Phone : ILocalNotifications {
    bool isPermitted = false, isInit = false;
    std::string planned;
    // Initialization succeeds only if permission was granted before the call, so a later grant
    // needs another call.
    void Initialize() override { isInit = isPermitted; }
    bool IsInit() override { return isInit; }
    bool IsPermitted() override { return isPermitted; }
    int Register(int seconds, const std::string& message, const std::string& title, const std::string&, const std::string&) override {
        planned += fmt::format("{}: {} in {} s", title, message, seconds);
        return 1;
    }
    void CancelAll() override { planned.clear(); }
    void Cancel(int) override {}
    std::string LastIntent() override { return "offline"; }
    int LastId() override { return 7; }
};
}  // namespace

TEST(NotificationsTest, NeedPermission) {
    Context context;
    Tracked owner;
    Phone phone;
    CFramework::NotificationManager notifications;
    Log::SetQuiet(true);
    Log::Clear();
    EXPECT_FALSE(notifications.IsInited());
    // Without a service the id is -1. Once Use() has set the phone, its id is returned even before
    // Init().
    EXPECT_EQ(notifications.GetLastNotificationId(), -1);
    UniLocalNotification::Use(&phone);
    EXPECT_EQ(notifications.GetLastNotificationId(), 7);
    notifications.Init();
    notifications.CreateMessage("Tidemill", "Your ships are back", 60, "", "");
    // Without permission the message is dropped with a log entry. It isn't kept for later, as the
    // plan after the grant holds just one message.
    EXPECT_EQ(phone.planned, "");
    EXPECT_EQ(Log::Find("Notification not permitted!").size(), 1u);

    // Being static, the string can be used by lambdas without captures, and it outlives the test.
    // It has to be cleared in case the test is repeated in one process.
    static std::string said;
    said.clear();
    CFramework::NotificationManager::SetPlayerSteps([] { said += "stored "; }, [] { said += "asked "; });
    EvtDispatcher::AddListener(Events::OnNotificationChange, {owner, [] { said += "told "; }});
    notifications.ChangeNotification(0);
    notifications.ChangeNotification(1);
    phone.isPermitted = true;
    notifications.CheckInit();
    // Although the change was requested twice, the player is asked once. The choice is stored
    // before listeners are told.
    EXPECT_EQ(said, "asked stored told ");
    EXPECT_TRUE(notifications.IsInited());
    notifications.CreateMessage("Tidemill", "Your ships are back", 60, "", "");
    EXPECT_EQ(phone.planned, "Tidemill: Your ships are back in 60 s");
    notifications.CleanMessage();
    EXPECT_EQ(phone.planned, "");
    Log::SetQuiet(false);
}
