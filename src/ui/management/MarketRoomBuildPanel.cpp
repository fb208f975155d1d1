#include "ui/management/MarketRoomBuildPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/pieces/Wallet.h"

class MarketRoomBuildPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseArea{this, "CloseArea"};
    Part<Button> CloseBtn{this, "Root/Bg/CloseBtn"};
    Part<AdvanceButton> BuildBtn{this, "Root/Bg/BuildBtn"};
    Part<Text> TitleTxt{this, "Root/Bg/Title"};
    Part<Text> DescTxt{this, "Root/Bg/Desc"};
    Part<Text> CostTxt{this, "Root/Bg/BuildBtn/CostInfo/Cost"};
    Part<Image> RoomIconImg{this, "Root/Bg/MainBg/MachineIcon"};
    Part<Image> CostIconImg{this, "Root/Bg/BuildBtn/CostInfo/CostIcon"};
};
FIELDS_OF(MarketRoomBuildPanelCom, PanelView)
PANEL(MarketRoomBuildPanel)
PANEL_SAMPLE(MarketRoomBuildPanel)

void MarketRoomBuildPanel::OpenPanel(IMarketRoomBuildPanelModel& building) {
    auto* panel = Mgr::uiMgr()->Add<MarketRoomBuildPanel>();
    if (!panel) return;
    panel->model = &building;
    panel->cost = building.GetUnlockCost();
    MarketRoomBuildPanelCom& view = *panel->m_panel;
    view.CostTxt->SetText(StringUtils::GetNumStr(panel->cost));
    view.TitleTxt->SetText(building.GetTittleText());
    view.DescTxt->SetText(building.GetDescText());
    view.RoomIconImg->SetSprite(building.GetIcon());
    view.CostIconImg->SetSprite(building.GetCostIcon());
    panel->Refresh();
}
void MarketRoomBuildPanel::ShowSample() {
    const auto& houses = DataStatic::player()->GetMarketModel()->GetRoomModels();
    if (!houses.empty()) OpenPanel(*houses[0]);
}

void MarketRoomBuildPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<MarketRoomBuildPanelCom>();
    for (Button* button : {m_panel->CloseArea.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MarketRoomBuildPanel>(); }});
    m_panel->BuildBtn->SetCanContinuousClick(false);
    m_panel->BuildBtn->OnClick().Add({this, &MarketRoomBuildPanel::Build});
    m_panel->BuildBtn->onClickDis().Add({this, [this] { Money().GetMore("MarketRoomBuildPanel"); }});
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(news, {this, &MarketRoomBuildPanel::Refresh});
}

const Wallet& MarketRoomBuildPanel::Money() const {
    return Wallet::Of(model->GetCostPropId() == int(ePropId::ConstructionPoints) ? ePropId::ConstructionPoints : ePropId::Money);
}

void MarketRoomBuildPanel::Refresh() {
    if (model) m_panel->BuildBtn->SetInteractable(Money().Has(cost));
}

void MarketRoomBuildPanel::Build() {
    if (IsLeaving()) return;
    Money().Pay(cost);
    model->SetBuildProgress(BuildProgress::Unlock);
    Mgr::uiMgr()->Close<MarketRoomBuildPanel>();
}
