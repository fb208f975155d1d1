#pragma once
// Offers a buff in return for a video. It lasts for 2 minutes. Videos that the player watches while it is active add 5, 10 and 2 minutes in turn.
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
