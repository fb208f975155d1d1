#include "ui/hud/AddBuffPanel.h"

#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/hud/BuffOffers.h"
#include "ui/pieces/ADBtnCom.h"

class AddBuffPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Bg/Title"};
    Part<Text> DesTxt{this, "Bg/Des"};
    Part<Image> IconImg{this, "Bg/Buff/Icon"};
    Part<Button> CloseBtn{this, "Bg/CloseBtn"};
    Part<Button> CancelBtn{this, "Bg/CancelBtn"};
    Part<ADBtnCom> RewardButton{this, "Bg/RewardBtn"};
};
FIELDS_OF(AddBuffPanelCom, PanelView)
PANEL(AddBuffPanel)
PANEL_SAMPLE(AddBuffPanel)

int AddBuffPanel::MinutesOfNext(BuffType type) {
    int inARow = Player().ReturnBuffTimes(type);
    return inARow == 0 ? 5 : inARow == 1 ? 10 : 2;
}

void AddBuffPanel::OpenPanel(BuffType type) {
    if (auto* panel = Mgr::uiMgr()->Add<AddBuffPanel>()) panel->InitUI(type);
}

void AddBuffPanel::Init() {
    m_panel = View<AddBuffPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<AddBuffPanel>(); }});
    m_panel->CancelBtn->OnClick().Add({this, &AddBuffPanel::Decline});
}

void AddBuffPanel::InitUI(BuffType type) {
    buffType = type;
    int minutes = MinutesOfNext(type);
    bool isDouble = type == BuffType::Double, isMore = minutes > 2;
    const char* text = isDouble ? (isMore ? "Common_DoubleProfitAddDes" : "Common_DoubleProfitDes") : isMore ? "Common_SpeedUpAddDes" : "Common_SpeedUpDes";
    m_panel->TitleTxt->SetText(Localized(isDouble ? "Common_DoubleProfit" : "Common_SpeedUp"));
    m_panel->DesTxt->SetText(FillText(Localized(text), minutes));
    m_panel->IconImg->SetSprite(!isDouble ? "full_speed" : AppStatic().GameType == GameType::Normal ? "coins_3" : BuffOffers::Picture(type));
    auto seen = [type, minutes] {
        Grant(type, minutes);
        Mgr::uiMgr()->Close<AddBuffPanel>();
    };
    m_panel->RewardButton->Offer(Localized("Common_IWantIt"), isDouble ? "DOUBLE" : "ACCEL", {NoOwner, seen});
}

// Adds the minutes to the remaining time of the buff.
void AddBuffPanel::Grant(BuffType type, int minutes) {
    const BuffInfo* running = Player().GetBuffByType(type);
    int left = running ? std::max(int(running->SecondsLeft()), 0) : 0;
    if (BuffOffers* offers = BuffOffers::Current()) offers->ResetBuffActTime(type);
    Player().AddBuff(BuffInfo::GetNew(type, minutes * 60 + left), true);
}

void AddBuffPanel::Decline() {
    Mgr::uiMgr()->Close<AddBuffPanel>();
    if (BuffOffers* offers = BuffOffers::Current()) offers->ResetBuffActTime(buffType);
}
