#include "ui/management/MarketBuildPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "framework/ui/widgets/UGUIProgressBarCom.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IShop.h"
#include "ui/pieces/ADBtnCom.h"
#include "ui/pieces/Wallet.h"

class MarketBuildPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Bg/Title"};
    Part<Text> DescTxt{this, "Bg/Center/Desc"};
    Part<Text> CostTxt{this, "Bg/Center/BuildBtn/CostInfo/Cost"};
    Part<Text> AcceptText{this, "Bg/Center/Ways/AcceptBtn/CostInfo/Cost"};
    Part<Image> IconImg{this, "Bg/Center/Icon"};
    Part<UGUIProgressBarCom> progress{this, "Bg/Center/Progress"};
    Part<AdvanceButton> BuildBtn{this, "Bg/Center/BuildBtn"};
    Part<AdvanceButton> AcceptBtn{this, "Bg/Center/Ways/AcceptBtn"};
    Part<ADBtnCom> ADBtn{this, "Bg/Center/Ways/ADBtn"};
    Part<Button> CloseBtn{this, "Bg/CloseBtn"};
};
FIELDS_OF(MarketBuildPanelCom, PanelView)
PANEL(MarketBuildPanel)
PANEL_SAMPLE(MarketBuildPanel)

void MarketBuildPanel::OpenMarket(IBuildPanelModel& model) {
    auto* panel = Mgr::uiMgr()->Add<MarketBuildPanel>();
    if (!panel) return;
    panel->m_model = &model;
    panel->_costMoney = model.GetCostMoney();
    panel->m_panel->TitleTxt->SetText(model.GetTittleText());
    panel->Refresh();
}
void MarketBuildPanel::ShowSample() { OpenMarket(*DataStatic::player()->GetMarketModel()); }

// Shortens the work by half an hour after a video, even if the panel is closed by then.
static void HurryUp(Ref<IBuildPanelModel> building) {
    constexpr double Seconds = 1800;
    if (!building || building->GetBuildProgress() != BuildProgress::Build) return;
    DateTime end = building->GetUnlockTime().AddSeconds(-Seconds);
    building->SetUnlockTime(end);
    if (end >= TimeUtils::GetDateTime()) return;
    building->SetBuildProgress(BuildProgress::Unlock);
    Mgr::uiMgr()->Close<MarketBuildPanel>();
}

void MarketBuildPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<MarketBuildPanelCom>();
    for (AdvanceButton* button : {m_panel->BuildBtn.Get(), m_panel->AcceptBtn.Get()}) button->SetCanContinuousClick(false);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MarketBuildPanel>(); }});
    m_panel->BuildBtn->OnClick().Add({this, &MarketBuildPanel::Build});
    m_panel->BuildBtn->onClickDis().Add({this, [] { Wallet::Coins().GetMore("MarketBuildPanel"); }});
    m_panel->AcceptBtn->OnClick().Add({this, &MarketBuildPanel::FinishForGems});
    m_panel->ADBtn->SetTitle(Localized("MarketBuildPanel_Skip30minutes"));
    m_panel->ADBtn->OnClickCB = {this, [this] { WatchVideo("MarketBuildAccept", {NoOwner, [building = m_model] { HurryUp(building); }}); }};
    for (Events news : {Events::UpdateSupermarketInfo, Events::OnCurrencyChange, Events::OnMainMoneyChange, Events::OnHasNoADChange}) Listen(news, {this, &MarketBuildPanel::Refresh});
    Watch();
}

Routine MarketBuildPanel::Watch() {
    for (;;) {
        co_await Seconds(1);
        if (m_model && m_model->GetBuildProgress() != BuildProgress::Lock) ShowProgress();
    }
}

void MarketBuildPanel::Refresh() {
    if (!m_model || IsLeaving()) return;
    MarketBuildPanelCom& view = *m_panel;
    bool isStarted = m_model->GetBuildProgress() != BuildProgress::Lock;
    view.BuildBtn->Object()->SetActive(!isStarted);
    view.ADBtn->Object()->SetActive(isStarted);
    view.AcceptBtn->Object()->SetActive(isStarted && !Service<IShop>().HasNoad());  // with the ad-free game, ADBtn is free
    view.IconImg->SetSprite(isStarted ? "builders" : m_model->GetIcon());
    view.DescTxt->SetText(isStarted ? Localized("MarketBuildPanel_UnderConstruction") : m_model->GetDescText());
    if (isStarted) return ShowProgress();
    view.progress->SetProgress(1, eUGUIProgressBarAnimType::Immediately, TimeUtils::GetTimeStrExact(m_model->GetMaxUnlockTime()));
    view.CostTxt->SetText(StringUtils::GetNumStr(_costMoney));
    view.BuildBtn->SetInteractable(Wallet::Coins().Has(_costMoney));
}

void MarketBuildPanel::ShowProgress() {
    constexpr float SecondsForAGem = 10;
    constexpr int MaxGems = 150;
    if (IsLeaving()) return;
    float left = m_model->GetMaxUnlockTime();
    if (left <= 0) {
        if (m_model->GetBuildProgress() == BuildProgress::Unlock) return;
        m_model->SetBuildProgress(BuildProgress::Unlock);
        return Mgr::uiMgr()->Close<MarketBuildPanel>();
    }
    m_panel->progress->SetProgress(1 - left / m_model->GetUnlockTimeSceonds(), eUGUIProgressBarAnimType::Smooth, TimeUtils::GetTimeStrExact(left));
    _costGem = std::min(int(std::ceil(left / SecondsForAGem)), MaxGems);
    m_panel->AcceptText->SetText(StringUtils::GetNumStr(_costGem));
    m_panel->AcceptText->SetColor(Wallet::Gems().Has(_costGem) ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1});
}

void MarketBuildPanel::Build() {
    BeginBuilding(*m_model);
    Wallet::Coins().Pay(_costMoney);
    Refresh();
}

void MarketBuildPanel::FinishForGems() {
    if (!Wallet::Gems().Has(_costGem)) return Wallet::Gems().GetMore("MarketBuildPanel");
    Wallet::Gems().Pay(_costGem);
    m_model->SetBuildProgress(BuildProgress::Unlock);
    Mgr::uiMgr()->Close<MarketBuildPanel>();
}
