#pragma once
// The fish book: how much of each kind the player has caught and how likely it is, and each species with gems for the first one.
#include "framework/ui/UIObject.h"

class NetFishCollectPanelCom;

class NetFishCollectPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;
    static std::string Percent(float probability);  // 35%, 35.5%

private:
    void ShowKinds();
    Ref<NetFishCollectPanelCom> m_panel;
};
