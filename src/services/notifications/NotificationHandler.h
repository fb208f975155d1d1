#pragma once
// Plans reminders when the player leaves the game, and takes them back when he comes home. What falls between nine in the evening
// and nine in the morning waits until ten; only a fish that was freed meanwhile is told at any hour.
#include "engine/scene/Object.h"
#include "engine/time/DateTime.h"
#include "engine/time/Routine.h"

class NotificationHandler : public Component {
    REFLECTED
public:
    static NotificationHandler* Inst();  // none before the first scene
    void Awake() override;
    void Start() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

    void HandleNotification(bool paused);
    void RecordNotification();
    void CleanNotification();       // counts the one that opened the game
    void PermissionRequest();       // asks the player, unless he has agreed
    void WaitPermissionRequest();   // after the panel in front has gone
    void InitCloudMessage();        // messages from outside can come from now on

    static int InspectTime(double sec);
    static int SecondsToDaily();

private:
    void OfflineByNetFish();
    void Market();
    void Offline();
    void LoginActivity();
    void CommonPush();
    Routine AskLater();
    bool hasNotification = false;  // planned, until he is back
};
