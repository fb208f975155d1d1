#pragma once
// Local notifications. A phone shows them after a given time, even if the game is closed.
#include <string>

#include "framework/IMgr.h"

// The device's notification service. app/ sets LocalNotifications, which only stores the notifications in a file.
class ILocalNotifications {
public:
    virtual ~ILocalNotifications() = default;
    virtual void Initialize() = 0;
    virtual bool IsInit() = 0;
    virtual bool IsPermitted() = 0;
    virtual int Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string& largeIcon) = 0;
    virtual void CancelAll() = 0;
    virtual void Cancel(int id) = 0;
    virtual std::string LastIntent() = 0;  // data of the notification that opened the game
    virtual int LastId() = 0;              // id of the notification that opened the game; -1 if there was none
};

// Without a device service, these functions do nothing and return false, -1 or an empty text.
namespace UniLocalNotification {
void Use(ILocalNotifications* device);
void Initialize();
bool IsInit();
bool IsLocalNotificationPermitted();
int Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string& largeIcon);
void CancelAll();
void CancelNotification(int id);
void CheckInitialize();
std::string GetLastNotificationIntent();
int GetLastNotificationId();
}  // namespace UniLocalNotification

namespace CFramework {

class INotificationManager : public IMgr {
public:
    virtual void CreateMessage(const std::string& title, const std::string& msg, int sec, const std::string& intentDate, const std::string& largeIcon) = 0;
    virtual void CleanMessage() = 0;
    virtual std::string GetLastNotificationIntent() = 0;
    virtual int GetLastNotificationId() = 0;
    virtual void CancelLastNotificationIntent(int id) = 0;
    virtual void CheckInit() = 0;                    // call it when the player has just allowed notifications
    virtual void ChangeNotification(int index) = 0;  // asks the player to allow notifications, unless index is 0
};

class NotificationManager : public INotificationManager {
public:
    void CreateMessage(const std::string& title, const std::string& msg, int sec, const std::string& intentDate, const std::string& largeIcon) override;
    void CleanMessage() override { UniLocalNotification::CancelAll(); }
    std::string GetLastNotificationIntent() override { return UniLocalNotification::GetLastNotificationIntent(); }
    int GetLastNotificationId() override { return UniLocalNotification::GetLastNotificationId(); }
    void CancelLastNotificationIntent(int id) override { UniLocalNotification::CancelNotification(id); }
    void CheckInit() override;
    void ChangeNotification(int index) override;
    void Init() override { UniLocalNotification::Initialize(); }
    bool IsInited() override { return UniLocalNotification::IsInit(); }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "CFramework.NotificationManager"; }
    // `granted` notes in the saved game that notifications are allowed; `ask` asks the player. Set by app/.
    static void SetPlayerSteps(void (*granted)(), void (*ask)());
};

}  // namespace CFramework
