#include "framework/ui/NetworkConnectPanel.h"

#include "engine/platform/Device.h"
#include "framework/ui/Panel.h"

class NetworkConnectPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> RetryBtn{this, "Bg/Center/ButtonSet/RetryBtn"};
    Part<Button> ExitBtn{this, "Bg/Center/ButtonSet/ExitBtn"};
    Part<GameObject> RetryIcon{this, "Bg/Center/ButtonSet/RetryBtn/Waiting"};
};
FIELDS_OF(NetworkConnectPanelCom, PanelView)
PANEL(NetworkConnectPanel)

void NetworkConnectPanel::Init() {
    m_panel = View<NetworkConnectPanelCom>();
    canBack = false;
    m_panel->RetryBtn->OnClick().Add({this, &NetworkConnectPanel::Retry});
    m_panel->ExitBtn->OnClick().Add({this, &NetworkConnectPanel::Exit});
}

void NetworkConnectPanel::Retry() {
    m_panel->RetryIcon->SetActive(true);
    WaitCoroutine.Stop();
    WaitCoroutine = Wait();
    TryNetworkConnect();
}

Routine NetworkConnectPanel::Wait() {
    co_await Seconds(5);
    m_panel->RetryIcon->SetActive(false);
    TryNetworkConnect();
}

void NetworkConnectPanel::Exit() { Device::AskToQuit(); }
