#pragma once
// Watches the network once a second. After a while without one a dialog covers the game until it is back. It also counts
// played minutes towards the first interstitial advertisement, saves to the cloud every five minutes, and looks there when the player
// comes back to a game that was left open.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "services/cloud/ICloudAutoSave.h"

class EventArgs;

class NetworkConnectHandler : public Component {
    LISTED
public:
    static NetworkConnectHandler* Inst();
    void Awake() override;
    void Start() override;
    void Update() override;
    void OnFocus(bool focused) override;

    void TryNetworkConnect();  // closes the dialog when the network is back

private:
    struct AutoSave : ICloudAutoSave {
        explicit AutoSave(NetworkConnectHandler& handler) : handler_(handler) {}
        void ChangeCheckCloudSave(bool isOn) override { handler_.canCheckCloudSave = isOn; }
        void ResetCheckCloudSave() override { handler_.cloudSaveTimes = 0; }
        void SaveSoon() override { handler_.cloudSaveTimes = cloudSaveMaxTimer; }
        void TakeOver(const CloudSaveData& game) override;
        NetworkConnectHandler& handler_;
    } autoSave_{*this};
    static constexpr float autoRefreshTimeGap = 1, gameTimeSchedule = 60, startCheckTimer = 5;
    static constexpr int tryMaxTimes = 20, cloudSaveMaxTimer = 300, cloudSaveAgain = 20;
    static constexpr double absence = 60;  // seconds without a touch after which nobody seems to be there
    Routine BeginChecks();
    void Listen();
    void OnRCChange(const EventArgs&);
    void RefreshGameTimeLogic();
    void CheckNetworkConnect();
    void TryAutoSaveCloudData();
    void WatchPlayer();
    void ComeBack();
    bool IsPlayerHere() const;
    void OpenPanel();
    void ClosePanel();

    bool canCheck = false, canCheckCloudSave = false, isOpenPanel = false;
    int tryTimes = 0, cloudSaveTimes = 0;
    float gameTimer = 0, autoRefreshTimer = 0;
    double lastTouch = 0;
};
