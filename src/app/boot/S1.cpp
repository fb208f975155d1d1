#include "app/boot/S1.h"

#include "app/boot/BootServices.h"
#include "core/EvtDispatcher.h"
#include "data/records/SaveStatic.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IAnalytics.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITutorials.h"
#include "models/neighbours/IWorlds.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(S1, Component)

namespace {
struct Current {
    Ref<S1> inst;
};
void OpenIfBuilt(std::string_view panel) {
    if (const CFramework::PanelClass* known = CFramework::FindPanel(panel)) Mgr::uiMgr()->Add(*known, true);
}
}  // namespace

S1* S1::inst() { return Context::Of<Current>().inst.Get(); }
float S1::SeawaveGap() { return Random::Shared().Range(3.0f, 5.0f); }

void S1::InitChapter() {
    if (std::exchange(isInit, true)) return;
    Context::Of<Current>().inst = this;
    PlayerModel& player = *DataStatic::player();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    lastGameTime = record.GetGameTime();
    begun_ = Clock::Now();
    player.CheckAllMoney();
    Mgr::resourcesMgr()->Init();
    IChapterSteps& steps = Ask<IChapterSteps>();
    steps.StartOrders();
    steps.StartMergeGems();
    steps.CountRevenue();
    player.WorldIsReady();
    EvtDispatcher::Trigger(Events::OnSceneInitFinish);
    Ask<IWorlds>().CheckAllActivity(true);
    InitUIs();
    steps.PlaceManagers();
    steps.BuildRooms();
    EvtDispatcher::AddListener(Events::GMPanelOpen, {this, &S1::GMPanelOpen}, false);
    if (record.GetSignupDays() == 1 && record.CanSignup() && !record.GetHasSendSecondEvents()) {
        Ask<IAnalytics>().EventOfDay("retention_day_1");
        record.SetHasSendSecondEvents(true);
    }
    if (!Ask<ITutorials>().HasFinishNewerTutorial()) steps.AddNewerTutorial();
    Mgr::audioMgr()->PlayMusic(fmt::format("BGM{}", player.GetCurrentChapterUseIndex()), SaveStatic::GetSettinginfoBgmAdjust());
    player.InspectCanUnlockTip();
    player.CheckAchiByAchiType(AchievementType::Chapter);
    m_seawave = TimeCounter(SeawaveGap(), 0);
    m_isPlaying = true;
}

void S1::InitUIs() {
    OpenIfBuilt("TopPanel");
    OpenIfBuilt("MainPanel");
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
        else Device::AskToQuit();  // nobody is there to ask
    } else if (top && top->canBack && !Ask<ITutorials>().IsPanelOpen() && !Ask<IShop>().IsPurchaseInProgress()) {
        ui.Close(top, false, true);
    }
}
