#include "missions/MissionNodeCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/MissionManager.h"
#include "missions/MissionPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(MissionNodeCom, PanelView)

std::vector<MissionModel*> MissionNodeCom::ByProgress(std::vector<MissionModel*> missions) {
    std::stable_sort(missions.begin(), missions.end(), [](const MissionModel* a, const MissionModel* b) { return a->Progress() > b->Progress(); });
    return missions;
}

void MissionNodeCom::Awake() {
    PanelView::Awake();
    aboveBar_ = title_->Object()->Rect()->AnchoredPosition().y;
    Need<Button>(Object())->OnClick().Add({this, [] { Mgr::uiMgr()->Add<MissionPanel>(); }});
    for (Events change : {Events::UpdateMission, Events::ChangeLanguage}) EvtDispatcher::AddListener(change, {this, [this](const EventArgs&) { UpdateInfo(); }});
    // When panels close, restart the minute after which the hand appears: players who use panels don't need help.
    EvtDispatcher::AddListener(Events::OnBackToMain, {this, &MissionNodeCom::OnBackToMain});
    // [whether a panel closes; otherwise, one opens]
    EvtDispatcher::AddListener(Events::OnMoveMainNode, {this, [](const EventArgs& args) { if (args.Get<bool>(0)) MissionManager::Inst().ShowDirect.Reset(); }});
    for (Events tutorial : {Events::OnTutorial, Events::OnTutorialFinish}) EvtDispatcher::AddListener(tutorial, {this, [] { MissionManager::Inst().ShowDirect.Reset(); }});
}

void MissionNodeCom::Start() {
    if (!DataStatic::player()) return;  // null before DataStatic::Init()
    arrived_ = Clock::RealNow();
    TimeCounter& patience = MissionManager::Inst().ShowDirect;
    // The hand normally appears after a minute without a panel. Skip this minute when the player enters the harbour.
    if (Service<ITutorials>().HasFinishNewerTutorial()) patience.Step(patience.MaxTime());
    UpdateInfo();
}

void MissionNodeCom::UpdateInfo() {
    std::vector<MissionModel*> missions = ByProgress(MissionManager::Inst().GetTopTreeMissions());
    const MissionModel* mission = missions.empty() ? nullptr : missions.front();
    bool isFinished = mission && mission->IsFinish();
    const char* picture = !isFinished ? "Mission/ic_task" : mission->Prop().PropId == int(ePropId::Money) ? "Mission/ic_task_money" : "Mission/ic_task_dem";
    icon_->SetSprite(picture);
    title_->SetText(isFinished ? Localized("Common_ClaimRewards") : mission ? mission->Desc() : Localized("MainPanel_MissionComplete"));
    bar_->Object()->SetActive(mission);
    UiRect& place = *title_->Object()->Rect();
    place.SetAnchoredPosition({place.AnchoredPosition().x, mission ? aboveBar_ : icon_->Object()->Parent()->Rect()->AnchoredPosition().y});
    done_->SetActive(isFinished);
    if (!mission) return;
    bar_->SetValue(std::min(mission->Progress(), 1.0f));
    number_->SetText(mission->ProgressStr());
}

// ---------------------------------------------------------------- the hand
// Ignore panels that close within a second after the player has entered the harbour, because the player hasn't done anything yet.
void MissionNodeCom::OnBackToMain(const EventArgs&) {
    constexpr double Arriving = 1;
    if (Clock::RealNow() - arrived_ > Arriving) MissionManager::Inst().ShowDirect.Reset();
}

// In the first chapter, shows the hand at the stars, which open the missions, once the player can pay for the second machine. It appears
// only once after each start of the game.
void MissionNodeCom::PointOutSecondMachine() {
    PlayerModel& player = *DataStatic::player();
    bool& wasShown = AppStatic().isEnterHandBySalmon;
    if (wasShown || player.GetCurrentChapterUseIndex() > 0 || !Service<ITutorials>().HasFinishNewerTutorial() || !Mgr::uiMgr()->TopLayerIsMainPanel()) return;
    MachineModel* second = player.GetMachineById(2);
    if (!second || second->IsUnlocked() || !second->CanUnlock()) return;
    wasShown = true;
    EvtDispatcher::Trigger(Events::OnTutorialShowMissionHand);
}

void MissionNodeCom::Update() {
    MissionManager& missions = MissionManager::Inst();
    if (Service<ITutorials>().HasFinishNewerTutorial()) missions.ShowDirect.Step(Clock::Delta());
    if (!missions.ShowDirect.IsFinish()) isHinting_ = false;
    else if (int id; !isHinting_ && !(isHinting_ = missions.CanShowDirected(id))) missions.ShowDirect.Reset();
    PointOutSecondMachine();
    // Only one hand may be visible. Hide this one during tutorials, and while a hand points at the stars or at a belt without energy.
    bool isFree = !Service<ITutorials>().IsPanelOpen() && !AppStatic().isShowMissionHand && AppStatic().beltWithHand < 0;
    if (bool isShown = isHinting_ && isFree; hand_->ActiveSelf() != isShown) hand_->SetActive(isShown);
}
