#pragma once
// Reminders on this machine. They aren't shown, but saved in reminders.json in the player's folder, with the time at which a phone would show them.
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "framework/NotificationManager.h"

struct Reminder {
    int id = 0;
    std::string fireTime, title, message, intent;
    FIELDS(id, fireTime, title, message, intent)
};
struct Reminders {
    std::vector<Reminder> list;
    int lastId = 0;
    FIELDS(list, lastId)
};

class LocalNotifications : public ILocalNotifications {
public:
    static bool IsAllowed();
    static void Allow();  // call it when the player has agreed to reminders
    void Initialize() override;
    bool IsInit() override { return isInit_; }
    bool IsPermitted() override { return IsAllowed(); }
    int Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string& largeIcon) override;
    void CancelAll() override;
    void Cancel(int id) override;
    std::string LastIntent() override;
    int LastId() override;

private:
    void Keep();
    Reminders reminders_;
    Reminder opener_;  // the reminder that opened the game; id -1 for none
    bool isInit_ = false;
};
