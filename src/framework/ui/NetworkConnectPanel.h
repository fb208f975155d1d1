#pragma once
// The dialog over everything while there is no connection. It only asks; whoever watches the network opens and closes it.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class NetworkConnectPanelCom;

class NetworkConnectPanel : public CFramework::UIObject {
public:
    Callback<void()> TryNetworkConnect;  // set by the watcher when it opens the dialog
    int GetCurrentSortLayer() override { return 10001; }
    void Init() override;

private:
    void Retry();
    void Exit();
    Routine Wait();
    Ref<NetworkConnectPanelCom> m_panel;
    Routine WaitCoroutine;
};
