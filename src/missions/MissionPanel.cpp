#include "missions/MissionPanel.h"

#include "core/EvtDispatcher.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/MissionManager.h"
#include "missions/MissionNavigation.h"
#include "missions/MissionNodeCom.h"
#include "missions/NextChapter.h"
#include "missions/TaskItem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IBadges.h"

class MissionPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> Mask{this, "Mask"};
    Part<UGUIListAdapter> Right{this, "Root/ScrollRect/Content"};
    Part<GameObject> ScrollRect{this, "Root/ScrollRect"};
    Part<GameObject> AliceRoot{this, "Root/AliceRoot"};
    Part<Text> DescTxt{this, "Root/AliceRoot/DescBg/Desc"};
};
FIELDS_OF(MissionPanelCom, PanelView)
PANEL(MissionPanel)

namespace {
// A mission in MissionPanel. In every chapter, a hand can point at it when the timer MissionManager::ShowDirect has run out. In TaskPanel,
// the hand doesn't wait for this timer, but only new players see it.
class MissionItem : public TaskItem {
    bool NeedsHand(const MissionModel& mission) const override {
        MissionManager& missions = MissionManager::Inst();
        return missions.ShowDirect.IsFinish() && missions.GetDirectedMissionId() == mission.MissionId();
    }
};
}  // namespace

void MissionPanel::Init() {
    m_panel = View<MissionPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    EvtDispatcher::Trigger(Events::OnTutorialShowMissionHand, {false});
    Service<IBadges>().InspectMission();
    m_panel->Right->SetItemType<MissionItem>();
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->Mask.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MissionPanel>(); }});
    UpdateMission();
    Listen(Events::JumpToPanel, {this, &MissionPanel::JumpToPanel});
    Listen(Events::UpdateMission, {this, [this](const EventArgs&) { UpdateMission(); }});
}

void MissionPanel::Close() {
    MissionManager::Inst().ShowDirect.Reset();
    UIObject::Close();
}

void MissionPanel::UpdateMission() {
    std::vector<MissionModel*> missions = MissionNodeCom::ByProgress(MissionManager::Inst().GetTopTreeMissions());
    m_panel->ScrollRect->SetActive(!missions.empty());
    m_panel->AliceRoot->SetActive(missions.empty());
    if (DataStatic::player()->GetCurrentNormalChapter()->IsStarMax()) m_panel->DescTxt->SetText(NextChapter::Hint());
    m_panel->Right->Rearrange(missions);
}

// [mission]
void MissionPanel::JumpToPanel(const EventArgs& args) {
    MissionModel* mission = args.Get<MissionModel*>(0);
    if (mission && MissionNavigation::Go(*mission)) Mgr::uiMgr()->Close<MissionPanel>();
}
