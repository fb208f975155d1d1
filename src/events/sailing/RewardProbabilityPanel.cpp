#include "events/sailing/RewardProbabilityPanel.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/sailing/SailingRewards.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

PANEL(RewardProbabilityPanel)
PANEL_SAMPLE(RewardProbabilityPanel)

namespace {
class ChanceRow : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        auto chance = param.Get<SailingOptionModel::Chance>();
        Need<Image>(gameObject(), "Icon")->SetSprite(SailingRewardPicture(chance.reward));
        Need<Text>(gameObject(), "Name")->SetText(SailingRewardName(chance.reward));
        Need<Text>(gameObject(), "Percent")->SetText(fmt::format("{:.1f}%", chance.percent));
        Need<Bar>(gameObject(), "Bar")->SetValue(chance.percent / 100);
    }
};
}  // namespace

void RewardProbabilityPanel::OpenPanel(const SailingOptionModel& model) {
    if (auto* panel = Mgr::uiMgr()->Add<RewardProbabilityPanel>()) Need<UGUIListAdapter>(panel->m_go(), "Bg/content")->SetData(model.GetRandomDic());
}
void RewardProbabilityPanel::ShowSample() { OpenPanel(SailingOptionModel(SailingEventModel::All().at(2), 1)); }

void RewardProbabilityPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    Need<UGUIListAdapter>(m_go(), "Bg/content")->SetItemType<ChanceRow>();
    for (const char* path : {"CloseArea", "Bg/CloseBtn"}) Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RewardProbabilityPanel>(); }});
}
