#include "missions/TaskRewardPanel.h"

#include "framework/ui/Panel.h"
#include "framework/ui/widgets/Movers.h"
#include "missions/NextChapter.h"
#include "missions/TaskPanel.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"
#include "services/ads/RecommendedGamePanel.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/TaskRewardItemCom.h"

class TaskRewardPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> Row1{this, "Center/Gifts/Row1"};
    Part<GameObject> Row2{this, "Center/Gifts/Row2"};
    Part<GameObject> RewardItem{this, "Center/Gifts/Row1/RewardItem"};
    Part<GameObject> Stars{this, "Center/RewardNode/Rank/Row/Stars"};
    Part<Text> Txt{this, "Center/RewardNode/Rank/Txt"};
    Part<Text> Title{this, "Top/Title"};
    Part<Button> ClaimBtn{this, "Center/Btn/ClaimBtn"};
};
FIELDS_OF(TaskRewardPanelCom, PanelView)
PANEL(TaskRewardPanel)
PANEL_SAMPLE(TaskRewardPanel)

static bool IsChest(const PropInfo& prop) { return prop.PropId >= int(ePropId::FreeChest) && prop.PropId <= int(ePropId::LengendChest); }

static void Pay(const PropInfo& prop) {
    PlayerModel& player = *DataStatic::player();
    if (IsChest(prop)) return void(OwedRewards::Add(prop, true, player.GetCurrentNormalChapter()->GetId()));
    player.AddProp(prop, false);
    if (prop.PropId != int(ePropId::ManagerSoul)) return;
    if (ManagerModel* manager = player.GetManagerById(prop.GetExtNum()); manager && !manager->IsUnlocked()) player.ManagerLevelUp(manager);
}

// The player gets the rewards even if the panel can't open.
void TaskRewardPanel::OpenPanel(const std::vector<PropInfo>& props, int count) {
    for (const PropInfo& prop : props) Pay(prop);
    if (auto* panel = Mgr::uiMgr()->Add<TaskRewardPanel>()) panel->InitUI(props, count);
}

void TaskRewardPanel::ShowSample() {
    std::vector<PropInfo> props;  // a sample with the largest number of rewards that a star has
    for (const char* prop : {"3_20", "18_1_45", "18_1_46", "18_1_18", "18_1_19", "18_1_105", "6_1"}) props.push_back(PropInfo::GetNew(std::string_view(prop)));
    if (auto* panel = Mgr::uiMgr()->Add<TaskRewardPanel>()) panel->InitUI(props, 3);
}

void TaskRewardPanel::Init() {
    canBack = false;
    m_panel = View<TaskRewardPanelCom>();
    m_panel->ClaimBtn->OnClick().Add({this, &TaskRewardPanel::OnClickClaim});
}

void TaskRewardPanel::InitUI(const std::vector<PropInfo>& props, int count) {
    PlaySound("Evolve");
    m_panel->Txt->SetText(std::to_string(count));
    if (count == m_panel->Stars->ChildCount() && !DataStatic::player()->GetNextNormalChapter()) m_panel->Title->SetText(NextChapter::Hint());
    for (int i = 0; i < m_panel->Stars->ChildCount(); ++i) m_panel->Stars->Child(i)->SetActive(i < count);
    constexpr size_t InOneRow = 5;
    auto rest = props.begin() + ptrdiff_t(props.size() > InOneRow ? (props.size() + 1) / 2 : props.size());
    TaskRewardItemCom::Fill(*m_panel->Row1, *m_panel->RewardItem, {props.begin(), rest}, cells_);
    TaskRewardItemCom::Fill(*m_panel->Row2, *m_panel->RewardItem, {rest, props.end()}, moreCells_);
    m_panel->Row2->SetActive(rest != props.end());
    float delay = 0.2f;  // the star appears first
    for (const auto* row : {&cells_, &moreCells_})
        for (const Ref<GameObject>& cell : *row) {
            for (PopsIn* picture : cell->GetAllInChildren<PopsIn>()) picture->Replay(delay);
            delay += 0.08f;
        }
    for (const PropInfo& prop : props) winnings_.push_back(Winnings::TakeFromTopBar(ePropId(prop.PropId), prop.GetBigPropNum()));
}

// Recommends another game after a chapter's first star, but not in the first two chapters. Players who have accepted once don't see it
// again. The remote values must allow it.
static void CheckOpenRecommendedGame() {
    if (!RecommendedGamePanel::CanOpen()) return;
    Mgr::uiMgr()->Close<TaskPanel>();
    Mgr::uiMgr()->Add<RecommendedGamePanel>();
}

void TaskRewardPanel::OnClickClaim() {
    OwedRewards::Pay();
    Mgr::uiMgr()->Close<TaskRewardPanel>();
    if (Service<ITutorials>().IsOneDue()) Mgr::uiMgr()->Close<TaskPanel>();  // the tutorial that is due begins only when no panel is open
    CheckOpenRecommendedGame();
}

void TaskRewardPanel::Close() {
    cells_.insert(cells_.end(), moreCells_.begin(), moreCells_.end());
    for (size_t i = 0; i < std::min(cells_.size(), winnings_.size()); ++i)
        if (cells_[i]) FlightTarget::FlyToCounter(std::move(winnings_[i]), cells_[i]->Position(), 10);
    UIObject::Close();
}
