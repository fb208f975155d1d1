#pragma once
// The device's local notifications: a message after some seconds, also when the game is closed by then.
#include <string>

#include "framework/IMgr.h"

// The device's own service. Here app/ hands in one that keeps them in a file and tells at the next start which one was used.
class ILocalNotifications {
public:
    virtual ~ILocalNotifications() = default;
    virtual void Initialize() = 0;
    virtual bool IsInit() = 0;
    virtual bool IsPermitted() = 0;
    virtual int Register(int delaySeconds, const std::string& message, const std::string& title, const std::string& intentData, const std::string& largeIcon) = 0;
    virtual void CancelAll() = 0;
    virtual void Cancel(int id) = 0;
    virtual std::string LastIntent() = 0;  // of the notification that opened the game
    virtual int LastId() = 0;              // -1: none did
};

// Nobody behind it: neutral answers.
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
    virtual void CheckInit() = 0;  // the player has just allowed notifications
    virtual void ChangeNotification(int index) = 0;  // anything but 0 asks the player to allow them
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
    // What belongs to the player's record and to asking him; filled by app/.
    static void SetPlayerSteps(void (*granted)(), void (*ask)());
};

}  // namespace CFramework
