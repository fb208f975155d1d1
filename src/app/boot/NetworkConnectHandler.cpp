// After about 20 seconds without a network, opens a dialog that covers the game until there is one again; the remote configuration can
// switch the dialog off. Also counts the minutes that must be played before interstitials open automatically.
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/NetworkConnectPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "services/AppUtils.h"

class NetworkConnectHandler : public Component {
    REFLECTED
public:
    static NetworkConnectHandler* Inst();
    void Awake() override;
    void Start() override;
    void Update() override;

    void TryNetworkConnect();  // closes the dialog if there is a network again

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
FIELDS_OF(NetworkConnectHandler, Component)

namespace {
struct CurrentHandler {
    Ref<NetworkConnectHandler> inst;
};
}  // namespace

NetworkConnectHandler* NetworkConnectHandler::Inst() { return Context::Of<CurrentHandler>().inst.Get(); }

void NetworkConnectHandler::Awake() { Context::Of<CurrentHandler>().inst = this; }

void NetworkConnectHandler::Start() {
    Scenes::KeepAcrossScenes(*Object());
    BeginChecks();
    Listen();
    EvtDispatcher::AfterSweep({this, &NetworkConnectHandler::Listen});
}

void NetworkConnectHandler::Listen() {
    for (Events answer : {Events::OnRCFetched, Events::OnRCRefresh}) {
        EvtDispatcher::RemoveListener(answer, {this, &NetworkConnectHandler::OnRCChange});
        EvtDispatcher::AddListener(answer, {this, &NetworkConnectHandler::OnRCChange});
    }
}

Routine NetworkConnectHandler::BeginChecks() {
    co_await Seconds(startCheckTimer);
    canCheck = true;
}

void NetworkConnectHandler::OnRCChange(const EventArgs&) {
    AppStatic().IsOpenNetConnect = Mgr::remoteMgr()->GetLongValue(eRC_KEY::CHECK_NETWORK) > 0;
    AppUtils::InitAd3D();
}

void NetworkConnectHandler::Update() {
    if (!canCheck) return;
    float now = TimeUtils::GetGameTime();
    if (now - gameTimer > gameTimeSchedule) {
        gameTimer = now;
        RefreshGameTimeLogic();
    }
    if (now - autoRefreshTimer > autoRefreshTimeGap) {
        autoRefreshTimer = now;
        CheckNetworkConnect();
    }
    TryNetworkConnect();
}

void NetworkConnectHandler::RefreshGameTimeLogic() {
    if (!DataStatic::values().IsInited) return;
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetInterAdLimitTime() < AppStatic().InterstitialAdLimitCount) record.SetInterAdLimitTime(record.GetInterAdLimitTime() + 1);
}

// ---------------------------------------------------------------- dialog
void NetworkConnectHandler::CheckNetworkConnect() {
    if (Device::NetworkReachable()) {
        tryTimes = 0;
    } else if (!Mgr::inited()) {
        return;
    } else if (!AppStatic().IsOpenNetConnect) {
        if (isOpenPanel) ClosePanel();
    } else if (isOpenPanel || tryTimes <= tryMaxTimes) {
        ++tryTimes;
    } else {
        OpenPanel();
    }
}

void NetworkConnectHandler::TryNetworkConnect() {
    if (isOpenPanel && Device::NetworkReachable()) ClosePanel();
}

void NetworkConnectHandler::OpenPanel() {
    auto* panel = Mgr::uiMgr()->Add<NetworkConnectPanel>();
    if (!panel) return;
    panel->TryNetworkConnect = {this, &NetworkConnectHandler::TryNetworkConnect};
    panel->onDestroy = {this, [this] { isOpenPanel = false; }};  // a change of the world closes the panel, too
    isOpenPanel = true;
}

void NetworkConnectHandler::ClosePanel() {
    tryTimes = 0;
    Mgr::uiMgr()->Close<NetworkConnectPanel>();
}
