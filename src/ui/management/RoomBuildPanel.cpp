// Builds another room of the factory for coins and stars. Unused: nothing in the game opens it.
#include "core/StringUtils.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/RoomModel.h"
#include "models/Texts.h"
#include "models/interfaces/IMissions.h"
#include "ui/pieces/Wallet.h"

// Each Part names the path of an object in the panel's template. If an object there is renamed or
// moved, its path must be changed here as well.
class RoomBuildPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseAreaBtn{this, "CloseArea"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Text> RoomNameTxt{this, "Root/RoomNameTxt"};
    Part<Text> RoomDesTxt{this, "Root/RoomDesTxt"};
    Part<Text> RoomValueTxt{this, "Root/MainBg/RoomValue/RoomValueTxt"};
    Part<Text> CostTxt{this, "Root/BuildBtn/Price/Label"};
    Part<Text> StarCostTxt{this, "Root/BuildBtn/Price/StarCostTxt"};
    Part<AdvanceButton> BuildBtn{this, "Root/BuildBtn"};
};
FIELDS_OF(RoomBuildPanelCom, PanelView)

class RoomBuildPanel : public CFramework::UIObject {
public:
    static void OpenRoomBuildPanel(RoomModel& model);
    static void ShowSample();
    void Init() override;

private:
    void UpdateUI(RoomModel& model);
    void OnUpdateUI();
    void OnClickBuildBtn();
    void OnClickOpenShopBtn();
    Ref<RoomBuildPanelCom> m_panel;
    Ref<RoomModel> _model;
    // The price as it was when UpdateUI() last ran. The labels, the state of the button and the
    // payment share this copy, so the player pays the amount that was displayed.
    RoomUnlcokCost cost;
};
PANEL(RoomBuildPanel)
PANEL_SAMPLE(RoomBuildPanel)

void RoomBuildPanel::OpenRoomBuildPanel(RoomModel& model) {
    // The panel has no room until UpdateUI() is called, so the two steps belong together. If Add()
    // returns null, nothing is filled in.
    if (auto* panel = Mgr::uiMgr()->Add<RoomBuildPanel>()) panel->UpdateUI(model);
}
// Takes the last room in the player's list, which must not be empty.
void RoomBuildPanel::ShowSample() { OpenRoomBuildPanel(*Player().GetAllRooms().back()); }

void RoomBuildPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<RoomBuildPanelCom>();
    for (Button* button : {m_panel->CloseAreaBtn.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RoomBuildPanel>(); }});
    m_panel->BuildBtn->SetCanContinuousClick(false);
    m_panel->BuildBtn->OnClick().Add({this, &RoomBuildPanel::OnClickBuildBtn});
    // A tap on the disabled button isn't lost: it leads to more of the currency that is lacking.
    m_panel->BuildBtn->onClickDis().Add({this, &RoomBuildPanel::OnClickOpenShopBtn});
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(news, {this, &RoomBuildPanel::OnUpdateUI});
}

// The price is stored before OnUpdateUI() runs at the end, because that method compares the
// player's money and stars with it.
void RoomBuildPanel::UpdateUI(RoomModel& model) {
    _model = &model;
    cost = model.GetUnlockCost();
    m_panel->RoomNameTxt->SetText(Localized(model.GetRoomName()));
    m_panel->RoomDesTxt->SetText(Localized(model.GetRoomDes()));
    m_panel->RoomDesTxt->Object()->Parent()->Rect()->SetHeight(model.GetRoomDes().empty() ? 538 : 606);  // the dialog is lower without a description
    m_panel->RoomValueTxt->SetText(FillText("×{0}%", model.GetCurrentRoomValuePercent()));
    m_panel->CostTxt->SetText(StringUtils::GetNumStr(cost.Money));
    m_panel->StarCostTxt->SetText(std::to_string(cost.Star));
    OnUpdateUI();
}

// Depends only on the stored price and the player's current amounts, so it can run at every change
// of money without filling in the labels again.
void RoomBuildPanel::OnUpdateUI() { m_panel->BuildBtn->SetInteractable(RoomUnlcokCost{Player().GetMoney(), Player().GetStar()} >= cost); }

void RoomBuildPanel::OnClickBuildBtn() {
    // A room that is already unlocked is neither paid for nor counted again.
    if (!_model || _model->GetUnlock()) return;
    // Set before the event and the payments. If one of them led back here, the check above would
    // stop the second purchase.
    _model->SetUnlock(true);
    EvtDispatcher::Trigger(Events::OnRoomUnlock, {_model->GetRoomId()});
    Wallet::Of(ePropId::Money).Pay(cost.Money);
    Wallet::Of(ePropId::Star).Pay(cost.Star);
    Service<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Map, _model->GetRoomId());
    Mgr::uiMgr()->Close<RoomBuildPanel>();
}

// Stars are checked first. With a price of 500 coins and 3 stars, a player with 100 coins and 2
// stars is offered stars. With 3 stars, coins must be what is missing, because this handler
// belongs to the disabled button.
void RoomBuildPanel::OnClickOpenShopBtn() { Wallet::Of(Player().GetStar() < cost.Star ? ePropId::Star : ePropId::Money).GetMore("RoomBuildPanel"); }
