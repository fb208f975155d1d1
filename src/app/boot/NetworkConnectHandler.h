#pragma once
// Watches the network once a second. After a while without one a dialog covers the game until it is back. It also counts
// played minutes towards the first interstitial advertisement.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EventArgs;

class NetworkConnectHandler : public Component {
    LISTED
public:
    static NetworkConnectHandler* Inst();
    void Awake() override;
    void Start() override;
    void Update() override;

    void TryNetworkConnect();  // closes the dialog when the network is back

private:
    static constexpr float autoRefreshTimeGap = 1, gameTimeSchedule = 60, startCheckTimer = 5;
    static constexpr int tryMaxTimes = 20;
    Routine BeginChecks();
    void Listen();
    void OnRCChange(const EventArgs&);
    void RefreshGameTimeLogic();
    void CheckNetworkConnect();
    void OpenPanel();
    void ClosePanel();

    bool canCheck = false, isOpenPanel = false;
    int tryTimes = 0;
    float gameTimer = 0, autoRefreshTimer = 0;
};
