#include "events/sailing/RewardProbabilityPanel.h"

#include "events/sailing/SailingAdventureSystem.h"
#include "events/sailing/SailingRewards.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/ManagerModel.h"

class RewardProbabilityPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseAreaBtn{this, "CloseArea"};
    Part<Button> CloseBtn{this, "Bg/CloseBtn"};
    Part<UGUIListAdapter> RewardItems{this, "Bg/content"};
};
FIELDS_OF(RewardProbabilityPanelCom, PanelView)
PANEL(RewardProbabilityPanel)
PANEL_SAMPLE(RewardProbabilityPanel)

namespace {
class ChanceRow : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        auto chance = param.Get<SailingOptionModel::Chance>();
        auto* icon = Need<Image>(gameObject(), "Icon");
        ManagerModel* manager = nullptr;  // only the rarity is shown, because the row can represent several managers
        if (chance.reward.ItemId == ePropId::ManagerSoul && chance.reward.GetManagerModel(manager)) icon->SetSprite("ManagerTC/ic_card_" + manager->GetStarStr());
        else SetIconSprite(icon, chance.reward);
        Need<Text>(gameObject(), "Name")->SetText(SailingRewardName(chance.reward));
        Need<Text>(gameObject(), "Percent")->SetText(fmt::format("{:.1f}%", chance.percent));
        Need<Bar>(gameObject(), "Bar")->SetValue(chance.percent / 100);
    }
};
}  // namespace

void RewardProbabilityPanel::OpenPanel(const SailingOptionModel& model) {
    if (auto* panel = Mgr::uiMgr()->Add<RewardProbabilityPanel>()) panel->InitData(model);
}
void RewardProbabilityPanel::ShowSample() {
    SailingAdventureSystem::ShowSample();
    OpenPanel(*SailingAdventureSystem::Inst().GetSailingEventModel(3)->GetSailingOptionModels().back());
}

void RewardProbabilityPanel::Init() {
    m_panel = View<RewardProbabilityPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->RewardItems->SetItemType<ChanceRow>();
    AddEvent();
}

void RewardProbabilityPanel::AddEvent() {
    for (Button* button : {m_panel->CloseAreaBtn.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Add({this, &RewardProbabilityPanel::CloseBtnCB});
}

void RewardProbabilityPanel::InitData(const SailingOptionModel& model) { m_panel->RewardItems->SetData(model.GetRandomDic()); }
void RewardProbabilityPanel::CloseBtnCB() { Mgr::uiMgr()->Close<RewardProbabilityPanel>(); }
