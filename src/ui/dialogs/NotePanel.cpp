#include "ui/dialogs/NotePanel.h"

#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "models/Texts.h"

PANEL(NotePanel)
PANEL_SAMPLE(NotePanel)

void NotePanel::Show(const std::string& title, const std::string& text) {
    auto* panel = Mgr::uiMgr()->Add<NotePanel>();
    if (!panel) return;
    Need<Text>(panel->m_go(), "Root/Title")->SetText(title);
    Need<Text>(panel->m_go(), "Root/Card/Text")->SetText(text);
}
void NotePanel::ShowSample() { Show(Localized("Common_SubscriptionDailyTitle"), Localized("Common_SubscriptionDailyDesc2") + "\n" + Localized("Common_SubscriptionDailyDesc3")); }

void NotePanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    for (const char* path : {"Root/CloseBtn", "Mask"}) Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<NotePanel>(); }});
}
