#include "app/boot/S1.h"

#include "core/EvtDispatcher.h"
#include "core/Try.h"
#include "data/records/SaveStatic.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/FailurePanel.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IAnalytics.h"
#include "models/neighbours/IChapterSteps.h"
#include "models/neighbours/IPhone.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITutorials.h"
#include "models/neighbours/IWorlds.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(S1, Component)

namespace {
struct Current {
    Ref<S1> inst;
};
// False when it should be there and can't be opened.
bool OpenIfBuilt(std::string_view panel) {
    const CFramework::PanelClass* known = CFramework::FindPanel(panel);
    if (!known) return true;
    bool isOpen = false;
    Try("opening a panel", [&] { isOpen = Mgr::uiMgr()->Add(*known, true); });
    return isOpen;
}
}  // namespace

S1* S1::inst() { return Context::Of<Current>().inst.Get(); }
float S1::SeawaveGap() { return Random::Shared().Range(3.0f, 5.0f); }

// Each of these steps belongs to another feature. One that fails must not cost the player the others.
void S1::InitChapter() {
    if (std::exchange(isInit, true)) return;
    Context::Of<Current>().inst = this;
    PlayerModel& player = *DataStatic::player();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    lastGameTime = record.GetGameTime();
    begun_ = Clock::Now();
    IChapterSteps& steps = Ask<IChapterSteps>();
    Try("checking the coins", [&] { player.CheckAllMoney(); });
    Try("the chapter's things", [] { Mgr::resourcesMgr()->Init(); });
    Try("the chapter's orders", [&] { steps.StartOrders(); });
    Try("the gem game", [&] { steps.StartMergeGems(); });
    Try("counting what the chapter earns", [&] { steps.CountRevenue(); });
    Try("paying what the old world owed", [&] { player.WorldIsReady(); });
    EvtDispatcher::Trigger(Events::OnSceneInitFinish);
    Try("looking for activities", [] { Ask<IWorlds>().CheckAllActivity(true); });
    InitUIs();
    AppStatic().CanFocusMachine = true;
    Try("placing the managers", [&] { steps.PlaceManagers(); });
    Try("building the rooms", [&] { steps.BuildRooms(); });
    EvtDispatcher::AddListener(Events::GMPanelOpen, {this, &S1::GMPanelOpen}, false);
    Try("counting who comes back", [&] {
        if (record.GetSignupDays() != 1 || !record.CanSignup() || record.GetHasSendSecondEvents()) return;
        Ask<IAnalytics>().EventOfDay("retention_day_1");
        record.SetHasSendSecondEvents(true);
    });
    Try("beginning the tutorial", [&] {
        if (!Ask<ITutorials>().HasFinishNewerTutorial()) steps.AddNewerTutorial();
    });
    Try("the chapter's music", [&] {
        Mgr::audioMgr()->PlayMusic(fmt::format("BGM{}", player.GetCurrentChapterUseIndex()), SaveStatic::GetSettinginfoBgmAdjust());
    });
    Try("showing what can be unlocked", [&] { player.InspectCanUnlockTip(); });
    Try("looking for achievements", [&] { player.CheckAchiByAchiType(AchievementType::Chapter); });
    m_seawave = TimeCounter(SeawaveGap(), 0);
    m_isPlaying = true;
}

void S1::InitUIs() {
    bool isWhole = OpenIfBuilt("TopPanel");
    isWhole &= OpenIfBuilt("MainPanel");
    if (!isWhole) CFramework::FailurePanel::Open("Failure_Scene", {Process, [] { Mgr::sceneMgr()->ChangeToScene(); }});
}
void S1::GMPanelOpen(const EventArgs&) { OpenIfBuilt("DebugPanel"); }

void S1::Update() {
    if (!m_isPlaying) return;
    if (int64_t minutes = int64_t((Clock::Now() - begun_) / 60); minutes != std::exchange(minutes_, minutes)) CountPlayTime();
    m_seawave.Step(Clock::Delta());
    if (m_seawave.IsFinish()) {
        m_seawave.SetMaxTime(SeawaveGap());
        m_seawave.Reset();
        Mgr::audioMgr()->PlaySound("Seawave", true, 0.8f);
    }
    if (Input::KeyPressed(Key::Back) || Input::KeyPressed(Key::Home)) OnBack();
}

void S1::OnPause(bool) {
    if (m_isPlaying) CountPlayTime();
}

// Counting begins with whoever stores the first second.
void S1::CountPlayTime() {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetGameTime() > 0) record.SetGameTime(lastGameTime + int(Clock::Now() - begun_));
}

void S1::OnBack() {
    if (Ask<IPhone>().IsShowingAd()) return;
    CFramework::IUIManager& ui = *Mgr::uiMgr();
    CFramework::UIObject* top = ui.GetTopLayer();
    if (ui.TopLayerIsMainPanel()) {
        if (const CFramework::PanelClass* question = CFramework::FindPanel("ExitPanel")) ui.Add(*question, true);
        else if (Input::KeyPressed(Key::Back)) Device::AskToQuit();  // nobody is there to ask; Home alone ends nothing
    } else if (top && top->canBack && !Ask<ITutorials>().IsPanelOpen() && !Ask<IShop>().IsPurchaseInProgress()) {
        ui.Close(top, false, true);
    }
}
