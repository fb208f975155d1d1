#pragma once
// Offers a buff in return for a video. If the player takes it again while it is active, it lasts longer: 2 minutes, then 5, then 10.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class AddBuffPanelCom;

class AddBuffPanel : public CFramework::UIObject {
public:
    static void OpenPanel(BuffType type);
    static int MinutesOfNext(BuffType type);
    static void Grant(BuffType type, int minutes);
    static void ShowSample() { OpenPanel(BuffType::Accel); }
    void Init() override;

private:
    void InitUI(BuffType type);
    void Decline();
    Ref<AddBuffPanelCom> m_panel;
    BuffType buffType = BuffType::Default;
};
