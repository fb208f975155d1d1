#include "events/sailing/SailingAdventurePanel.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "events/sailing/ManagerCellItem.h"
#include "events/sailing/SailingAdventureChooseManagerPanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/sailing/SailingChart.h"
#include "events/sailing/SailingMissionItem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"
#include "tutorial/TutorialModel.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/hud/PassingOffers.h"
#include "ui/pieces/FlightTarget.h"

class SailingAdventurePanelCom : public PanelView {
    LISTED
public:
    Ref<Button> CloseBtn, DetailBtn, ManagerListBtn, MissionBtn, AdventureBtn;
    Ref<TabColorAreaCom> Tabs;
    Ref<Text> TimeTxt, RewardNumTxt, SpeedTxt, progressRewardText;
    Ref<Image> MainShipImg;
    Ref<FlightTarget> RewardCoin;
    Ref<Bar> progress;
    Ref<GameObject> progressText, progressSet, OpenAdventureTutorialHandGo;
    Ref<UGUIListAdapter> contentLygp, rectLygp;
    Ref<SailingChart> Chart;
    void Awake() override {
        Bind(CloseBtn, "CloseBtn");
        Bind(Tabs, "BottomButton/Tabs");
        Bind(MissionBtn, "BottomButton/Tabs/Mission");
        Bind(AdventureBtn, "BottomButton/Tabs/Adventure");
        Bind(OpenAdventureTutorialHandGo, "BottomButton/Tabs/Adventure/Hand");
        Bind(DetailBtn, "Mission/AdventureMain/Detail");
        Bind(TimeTxt, "Mission/AdventureMain/Timer/Time");
        Bind(RewardNumTxt, "Mission/AdventureMain/RewardDialog/Reward/RewardNum");
        Bind(RewardCoin, "Mission/AdventureMain/RewardDialog/Reward/CoinIcon");
        Bind(MainShipImg, "Mission/AdventureMain/MainShip/ShipImg");
        Bind(ManagerListBtn, "Mission/Sheet/ManagerList");
        Bind(SpeedTxt, "Mission/Sheet/ManagerList/Speed");
        Bind(progress, "Mission/Sheet/ManagerList/Progress");
        Bind(progressText, "Mission/Sheet/ManagerList/FullText");
        Bind(progressSet, "Mission/Sheet/ManagerList/Progress/ProgressSet");
        Bind(progressRewardText, "Mission/Sheet/ManagerList/Progress/ProgressSet/rewardTxt");
        Bind(contentLygp, "Mission/Sheet/ManagerList/content");
        Bind(rectLygp, "Mission/Sheet/MissionMain/Content");
        Bind(Chart, "Adventure");
    }
};
FIELDS_OF(SailingAdventurePanelCom, PanelView)
PANEL(SailingAdventurePanel)
PANEL_SAMPLE(SailingAdventurePanel)

static SailingAdventureSystem& Sailing() { return SailingAdventureSystem::Inst(); }
static constexpr auto Hint = &TutorialInfo::OpenSailingAdventureTutorialIndex;

void SailingAdventurePanel::ShowSample() {
    SailingAdventureSystem::ShowSample();
    Mgr::uiMgr()->Add<SailingAdventurePanel>();
}

void SailingAdventurePanel::Init() {
    m_panel = View<SailingAdventurePanelCom>();
    m_panel->contentLygp->SetItemType<ManagerCellItem>();
    m_panel->rectLygp->SetItemType<SailingMissionItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<SailingAdventurePanel>(); }});
    m_panel->ManagerListBtn->OnClick().Add({this, &SailingAdventureChooseManagerPanel::AddPanel});
    m_panel->DetailBtn->OnClick().Add({this, &SailingAdventurePanel::OnClickDetailBtn});
    for (Button* tab : {m_panel->MissionBtn.Get(), m_panel->AdventureBtn.Get()}) tab->OnClick().Add({this, &SailingAdventurePanel::OpenPage});
    m_panel->MissionBtn->OnDisabledTap().Add({this, &SailingChart::SayItIsOver});
    m_panel->Chart->Begin();

    Listen(Events::OnUpdateUI, {this, &SailingAdventurePanel::UpdateUI});
    Listen(Events::UpdateMission, {this, [this](const EventArgs&) { isChanged_ = true; }});
    Listen(Events::OnSailingCoinAnim, {this, &SailingAdventurePanel::OnSailingCoinAnim});
    Listen(Events::OnShowManagerReward, {this, &SailingAdventurePanel::OnShowManagerReward});
    SupportBehavior::AddUpdateAction({this, &SailingAdventurePanel::Update});

    // In the last days only prizes are left, and they lie on the chart.
    bool isOpen = Sailing().IsOpened();
    m_panel->MissionBtn->SetInteractable(isOpen);
    if (!isOpen) m_panel->Tabs->Select(int(PanelState::Adventure));
    OpenPage();
}

void SailingAdventurePanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &SailingAdventurePanel::Update});
    UIObject::Close();
}

// ---------------------------------------------------------------- pages
SailingAdventurePanel::PanelState SailingAdventurePanel::State() const { return PanelState(m_panel->Tabs->CurrentIndex()); }

void SailingAdventurePanel::OpenPage() {
    flying_ = 0;
    if (State() == PanelState::Adventure) {
        if (TutorialModel::Inst().At(Hint) == 3) TutorialModel::Inst().SetAt(Hint, 4);
        m_panel->Chart->Look();
    }
    UpdateUI();
}

void SailingAdventurePanel::UpdateUI() {
    if (IsLeaving()) return;
    bool canStay = State() == PanelState::Mission ? Sailing().IsOpened() : Sailing().CanEnterEvent();
    if (!canStay) return CloseSelf();
    isChanged_ = false;
    m_panel->OpenAdventureTutorialHandGo->SetActive(TutorialModel::Inst().At(Hint) == 3);
    if (State() == PanelState::Mission) UpdateMissionPanel();
    else m_panel->Chart->Refresh();
    Ask<IBadges>().InspectSailingAdventure();
}

void SailingAdventurePanel::UpdateMissionPanel() {
    const SailingAdventureModel& model = Sailing().model;
    if (!flying_) m_panel->RewardNumTxt->SetText(std::to_string(model.GetEventPoints()));
    m_panel->MainShipImg->SetSprite(fmt::format("SailingEventIconAtlas/boat_{:02}", model.GetLv()));
    ShowCrew();
    m_panel->rectLygp->SetData(Sailing().GetAllSailingMissionModels());
}

void SailingAdventurePanel::ShowCrew() {
    const SailingAdventureModel& model = Sailing().model;
    int points = model.EventPointRewardPerMin();
    m_panel->SpeedTxt->SetText(FillText(Localized("WharfPanel_min"), points));
    m_panel->progressRewardText->SetText(fmt::format("+{}", points));
    m_panel->progressText->SetActive(model.ManagerRewardFull());
    m_panel->progress->Object()->SetActive(!model.ManagerRewardFull());
    std::vector<ManagerModel*> crew = model.GetManagerList();
    m_panel->contentLygp->Object()->SetLocalScale(Vector3(crew.size() > 8 ? 0.785f : 1.0f));
    m_panel->contentLygp->SetData(crew);
}

void SailingAdventurePanel::Update() {
    m_panel->TimeTxt->SetText(PassingOffers::TimeLeft(Sailing().GetLeftTime()));
    _rewardUpdateTimer.Step(Clock::Delta());
    if (_rewardUpdateTimer.IsFinish()) {
        _rewardUpdateTimer.Reset();
        ShowMinute();
    }
    // The factory earns coins all the time, and each counts for a mission.
    nextRedraw_.Step(Clock::RealDelta());
    if (!isChanged_ || !nextRedraw_.IsFinish()) return;
    nextRedraw_.Reset();
    UpdateUI();
}

// The next gain rides on the bar, and stays on it.
void SailingAdventurePanel::ShowMinute() {
    float share = Sailing().PerMinRewardCounter.CurrentTimePercent(), half = m_panel->progressSet->Rect()->Size().x / 2, length = m_panel->progress->Object()->Rect()->Size().x;
    m_panel->progress->SetValue(share);
    m_panel->progressSet->Rect()->SetAnchoredPosition({std::clamp(share * length, half, length - half), 0});
}

// ---------------------------------------------------------------- points
void SailingAdventurePanel::OnSailingCoinAnim(const EventArgs& args) {
    ++flying_;
    m_panel->RewardCoin->Fly(args.Get<Vector3>(0), 15, {this, [this] {
                                                           flying_ = std::max(flying_ - 1, 0);
                                                           if (State() == PanelState::Mission) UpdateMissionPanel();
                                                       }});
    UpdateUI();
}

void SailingAdventurePanel::OnShowManagerReward() {
    if (State() == PanelState::Mission && Sailing().model.EventPointRewardPerMin() > 0) OnSailingCoinAnim({m_panel->progressSet->Position()});
}

void SailingAdventurePanel::OnClickDetailBtn() {
    const SailingAdventureModel& model = Sailing().model;
    std::string ship = FillText(Localized("SailingAdventure_Desc2"), model.GetLv(), model.DailyManagerMaxReward());
    if (model.GetLv() < SailingAdventureModel::MAXLEVEL) ship += "\n" + FillText(Localized("SailingAdventure_Desc3"), model.NextDailyManagerMaxReward());
    SailingAdventureToastPanel::OpenPanel(Localized("SailingAdventure_Name"), {Localized("SailingAdventure_Desc1"), ship, Localized("SailingAdventure_Desc4"), Localized("SailingAdventure_Desc5"),
                                                                               Localized("SailingAdventure_Desc6"), FillText(Localized("SailingAdventure_Desc7"), Sailing().EventLastTime())});
}
