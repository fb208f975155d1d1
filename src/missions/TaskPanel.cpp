#include "missions/TaskPanel.h"

#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/MissionManager.h"
#include "missions/MissionNavigation.h"
#include "missions/NextChapter.h"
#include "missions/TaskItem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IBadges.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/TaskRewardItemCom.h"

class TaskPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Top/CloseBtn"};
    Part<Button> GiftBg{this, "Root/Content/Upper/GiftBg"};
    Part<Text> Title{this, "Top/Title"};
    Part<GameObject> Star{this, "Root/Content/Upper/Rank/Star"};
    Part<Text> StarTxt{this, "Root/Content/Upper/Rank/Txt"};
    Part<Text> BarTxt{this, "Root/Content/Upper/Progress/MissionBar/Num"};
    Part<AnimateSlider> MissionBar{this, "Root/Content/Upper/Progress/MissionBar"};
    Part<GameObject> ScrollView{this, "Root/ScrollView"};
    Part<GameObject> GiftPoint{this, "Root/Content/Upper/GiftBg/point"};
    Part<GameObject> Stars{this, "Root/Content/Upper/Rank/Row/Stars"};
    Part<GameObject> Down{this, "Root/Content/Down"};
    Part<GameObject> Rewards{this, "Root/Content/Down/Bottom/Rewards"};
    Part<GameObject> RewardItem{this, "Root/Content/Down/Bottom/Rewards/RewardItem"};
    Part<GameObject> CompleteTxt{this, "Root/Content/Down/Bottom/CompleteTxt"};
    Part<UGUIListAdapter> Left{this, "Root/ScrollView/Content"};
};
FIELDS_OF(TaskPanelCom, PanelView)
PANEL(TaskPanel)

static ChapterModel& Chapter() { return *DataStatic::player()->GetCurrentNormalChapter(); }

void TaskPanel::Init() {
    m_panel = View<TaskPanelCom>();
    // Hide the hand that may have led the player to this panel. Despite its name, isCanShowMissionHand hides the hand.
    if (AppStatic().isShowMissionHand) AppStatic().isCanShowMissionHand = true;
    EvtDispatcher::Trigger(Events::OnTutorialShowMissionHand, {false});
    Service<IBadges>().InspectMission();
    m_panel->Title->SetText(Localized(Chapter().GetDisplayName()));
    m_panel->Left->SetItemType<TaskItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<TaskPanel>(); }});
    m_panel->GiftBg->OnClick().Add({this, [this] { ChangeSize(false); }});
    ShowSize(0);
    OnStarAdd();
    UpdateMission();
    CheckChapterStar();
    m_panel->MissionBar->StopCurrentAnimation();  // only new experience animates the bar, not the opening of the panel
    Listen(Events::JumpToPanel, {this, &TaskPanel::JumpToPanel});
    Listen(Events::UpdateMission, {this, [this](const EventArgs&) { UpdateMission(); }});
    Listen(Events::OnStarAdd, {this, [this](const EventArgs&) { OnStarAdd(); }});
}

void TaskPanel::Close() {
    MissionManager::Inst().ShowDirect.Reset();
    EvtDispatcher::Trigger(Events::ShowUnlockWharf, {-1});
    UIObject::Close();
}

void TaskPanel::OnStarAdd() {
    auto rewards = Chapter().IsStarMax() ? std::vector<PropInfo>() : Chapter().GetCurStarRewards();
    TaskRewardItemCom::Fill(*m_panel->Rewards, *m_panel->RewardItem, rewards, rewardGo);
}

void TaskPanel::UpdateMission() {
    bool isWhole = Chapter().IsStarMax();
    for (int i = 0; i < m_panel->Stars->ChildCount(); ++i) m_panel->Stars->Child(i)->SetActive(i < Chapter().GetStarNum());
    m_panel->StarTxt->SetText(std::to_string(Chapter().GetStarNum()));
    m_panel->MissionBar->SetValue(Chapter().GetStarProgress());
    ShowPoints(fmt::format("{}/{}", Chapter().GetCurStarExp(), Chapter().GetCurStarMaxExp()));
    if (isWhole && !DataStatic::player()->GetMissionExpand()) ChangeSize(true);
    m_panel->CompleteTxt->SetActive(isWhole);
    m_panel->CompleteTxt->Get<Text>()->SetText(NextChapter::Hint());
    m_panel->GiftPoint->SetActive(!isWhole);
    m_panel->GiftBg->SetInteractable(!isWhole);
    std::vector<MissionModel*> missions = MissionManager::Inst().GetTopTreeMissions();
    std::stable_sort(missions.begin(), missions.end(), &TaskPanel::MissionSort);
    m_panel->Left->Rearrange(missions);
}

// The star grows briefly when experience is added.
void TaskPanel::ShowPoints(const std::string& points) {
    const std::string before = m_panel->BarTxt->GetText();
    m_panel->BarTxt->SetText(points);
    if (before.empty() || before == points) return;
    for (GameObject* part : {m_panel->Star.Get(), m_panel->StarTxt->Object()}) Attention::Swell(*part);
}

// Finished missions come first, beginning with the main missions. Among unfinished missions, main missions come last.
bool TaskPanel::MissionSort(const MissionModel* x, const MissionModel* y) {
    if (x->IsFinish() != y->IsFinish()) return x->IsFinish();
    if (x->IsMainTask() != y->IsMainTask()) return x->IsMainTask() == x->IsFinish();
    if (!x->IsFinish() && !x->IsMainTask() && x->Progress() != y->Progress()) return x->Progress() > y->Progress();
    return x->Id() < y->Id();
}

// Adds the last star if no mission is left that could give it.
void TaskPanel::CheckChapterStar() {
    auto givesExperience = [](const MissionModel* mission) { return mission->Exp() > 0; };
    if (Chapter().GetStarNum() == 4 && std::ranges::none_of(MissionManager::Inst().GetTopTreeMissions(), givesExperience)) MissionManager::Inst().AddStarLevel();
}

// ---------------------------------------------------------------- the next star's rewards
void TaskPanel::ChangeSize(bool force) {
    PlayerModel& player = *DataStatic::player();
    player.SetMissionExpand(force || !player.GetMissionExpand());
    ShowSize(0.3f);
}

void TaskPanel::ShowSize(float seconds) {
    bool isOpen = DataStatic::player()->GetMissionExpand();
    GameObject* strip = m_panel->Down.Get();
    Tweens::KillAll(strip);
    Tweens::Size(strip, {strip->Rect()->Size().x, isOpen ? 260.0f : 0.0f}, seconds).SetEase(Ease::InOutSine);
    auto place = [this](float offset) {
        offset_ = offset;
        UiRect* list = m_panel->ScrollView->Rect();
        list->SetOffsets(list->OffsetMin(), {list->OffsetMax().x, std::round(-offset)});
    };
    float to = isOpen ? 500 : 250;
    if (seconds == 0) return place(to);
    Tweens::Number(offset_, to, seconds, {this, place}).SetEase(Ease::InOutSine);
}

// [mission]
void TaskPanel::JumpToPanel(const EventArgs& args) {
    MissionModel* mission = args.Get<MissionModel*>(0);
    if (mission && MissionNavigation::Go(*mission)) Mgr::uiMgr()->Close<TaskPanel>();
}
