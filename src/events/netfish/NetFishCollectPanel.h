#pragma once
// The fish book: how much of each kind the player has caught and how likely it is, and each species with gems for the first one.
#include "framework/ui/UIObject.h"

class NetFishCollectPanelCom;
class Text;

class NetFishCollectPanel : public CFramework::UIObject {
public:
    void Init() override;

private:
    static void SetProbabilityTxt(Text& text, float value);
    void ShowKinds();
    Ref<NetFishCollectPanelCom> m_panel;
};
