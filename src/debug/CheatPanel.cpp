#include "debug/CheatPanel.h"

#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class CheatPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> MoneyBtn{this, "Base/Money"};
    Part<Button> StarButtonBtn{this, "Base/StarButton"};
    Part<Button> CloseBtn{this, "Base/Button"};
};
FIELDS_OF(CheatPanelCom, PanelView)
PANEL(CheatPanel)

void CheatPanel::Init() {
    m_panel = View<CheatPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->MoneyBtn->OnClick().Add({this, &CheatPanel::OnClickMoneyBtn});
    m_panel->StarButtonBtn->OnClick().Add({this, &CheatPanel::OnClickStarBtn});
    m_panel->CloseBtn->OnClick().Add({this, &CheatPanel::OnClickClose});
}
void CheatPanel::OnClickMoneyBtn() { DataStatic::player()->SetMoney(DataStatic::player()->GetMoney() * BigInteger(2), false); }
void CheatPanel::OnClickStarBtn() { DataStatic::player()->SetStar(DataStatic::player()->GetStar() + 500); }
void CheatPanel::OnClickClose() { Mgr::uiMgr()->Close<CheatPanel>(); }
void CheatPanel::RemoveEvents() {
    for (Button* button : {m_panel->MoneyBtn.Get(), m_panel->StarButtonBtn.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Clear();
}
void CheatPanel::Close() {
    RemoveEvents();
    UIObject::Close();
}
