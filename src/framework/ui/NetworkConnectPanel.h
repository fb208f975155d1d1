#pragma once
// The dialog that covers the game while there is no network. NetworkConnectHandler opens and closes it.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class NetworkConnectPanelCom;

class NetworkConnectPanel : public CFramework::UIObject {
public:
    Callback<void()> TryNetworkConnect;  // set by NetworkConnectHandler when it opens the dialog
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::NetworkConnectPanel); }
    void Init() override;

private:
    void Retry();
    void Exit();
    Routine Wait();
    Ref<NetworkConnectPanelCom> m_panel;
    Routine WaitCoroutine;
};
