#include "ui/hud/MainPanel.h"

#include "core/EventArgs.h"
#include "core/Events.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"
#include "models/neighbours/ITutorials.h"
#include "ui/management/MachinePanel.h"

class MainPanelCom : public PanelView {
    LISTED
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<Text> DailyTimeTxt, GoalTxt, GoalProgressTxt, GoalRewardTxt;
    Ref<Image> GoalIcon;
    Ref<Bar> GoalBar;
    Ref<Button> GoalBtn, NetFishBtn;
    void Awake() override {
        canvasGroup = Object()->GetOrAdd<CanvasGroup>();
        Bind(DailyTimeTxt, "Center/LeftMenuLygp/Daily/Capsule/DailyTimeTxt");
        Bind(NetFishBtn, "Center/LeftMenuLygp/NetFishBtn");
        Bind(GoalBtn, "Center/MissionNode");
        Bind(GoalIcon, "Center/MissionNode/Tile/IconImg");
        Bind(GoalTxt, "Center/MissionNode/TitleTxt");
        Bind(GoalProgressTxt, "Center/MissionNode/ProgressTxt");
        Bind(GoalRewardTxt, "Center/MissionNode/RewardTxt");
        Bind(GoalBar, "Center/MissionNode/Slider");
    }
};
FIELDS_OF(MainPanelCom, PanelView)
PANEL(MainPanel)

void MainPanel::Init() {
    m_panel = View<MainPanelCom>();
    m_panel->GoalBtn->OnClick().Add({this, &MainPanel::ShowGoal});
    Listen(Events::OnMoveMainNode, {this, &MainPanel::OnMoveMainNode});
    Listen(Events::OnForceMoveMainNode, {this, [this](const EventArgs&) { Fade(true); }});
    for (Events change : {Events::OnMachineUpgrade, Events::OnMachineUnlock, Events::OnMachineLvChange})
        Listen(change, {this, [this](const EventArgs&) { UpdateGoal(); }});
    for (Events news : {Events::OnStarAdd, Events::OnTutorialFinish}) Listen(news, {this, [](const EventArgs&) { Ask<IBadges>().InspectAll(); }});
    Listen(Events::OnStarAdd, {this, [this](const EventArgs&) { CheckNeedStarChangeBtn(); }});
    SupportBehavior::AddUpdateAction({this, &MainPanel::OnUpdate});
    UpdateGoal();
    CheckNeedStarChangeBtn();
    Ask<IBadges>().InspectAll();
}

void MainPanel::CheckNeedStarChangeBtn() {
    PlayerModel& player = *DataStatic::player();
    int score = player.GetCurrentNormalChapter()->GetStarNum() + 5 * player.GetCurrentChapterUseIndex();
    m_panel->NetFishBtn->Object()->SetActive(score > 2);
}

void MainPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &MainPanel::OnUpdate});
    UIObject::Close();
}

void MainPanel::OnUpdate() {
    float now = TimeUtils::GetGameTime();
    if (oneSecTimer > 0 && now - oneSecTimer <= 1) return;
    oneSecTimer = now;
    DateTime time = TimeUtils::GetDateTime();
    int left = 1439 - time.Hour() * 60 - time.Minute();
    m_panel->DailyTimeTxt->SetText(fmt::format("{}:{:02}", left / 60, left % 60));
}

void MainPanel::OnMoveMainNode(const EventArgs& args) {
    if (!args.Get<bool>(0)) Fade(false);
    else if (Mgr::uiMgr()->ExitIsMainPanel(true) || Ask<ITutorials>().IsPanelOpen()) Fade(true);
}

void MainPanel::Fade(bool in) {
    CanvasGroup& group = *m_panel->canvasGroup;
    Tweens::CompleteAll(m_go());
    group.SetBlocksTouches(in);
    Tweens::Fade(&group, in ? 1.0f : 0.0f, in ? 0.5f : 0.1f).SetEase(Ease::Linear);
}

// ---------------------------------------------------------------- the next milestone of the newest machine
static MachineModel* Newest() {
    auto machines = DataStatic::player()->GetAllUnlockMachine();
    return machines.empty() ? nullptr : machines.back();
}

void MainPanel::UpdateGoal() {
    MachineModel* machine = Newest();
    m_panel->GoalBtn->Object()->SetActive(machine && !machine->IsIncomeLvMax());
    if (!machine) return;
    int level = machine->GetCurrentIncomeLv(), goal = machine->GetNextIncomeJumpLv();
    m_panel->GoalIcon->SetSprite(machine->CurIconImg());
    m_panel->GoalTxt->SetText(fmt::format("{} · {}", machine->GetMachineName(), FillText(Localized("Common_Lv"), goal)));
    m_panel->GoalProgressTxt->SetText(fmt::format("{}/{}", level, goal));
    m_panel->GoalRewardTxt->SetText(fmt::format("×{:.3g}", machine->GetNextIncomJumpValue() / std::max(machine->GetCurrentIncomeJumpValue(), 1.0f)));
    m_panel->GoalBar->SetValue(float(level) / float(goal));
}

void MainPanel::ShowGoal() {
    if (MachineModel* machine = Newest(); machine && machine->GetCameraTargetFinder()) MachinePanel::OpenPanel(machine->GetCameraTargetFinder());
}
