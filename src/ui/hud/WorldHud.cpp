#include "ui/hud/WorldHud.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/events/EventScheduler.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/WorldSheet.h"

void WorldHud::Init() {
    group_ = m_go()->GetOrAdd<CanvasGroup>();
    Listen(Events::OnMoveMainNode, {this, &WorldHud::OnMoveMainNode});
    Listen(Events::OnForceMoveMainNode, {this, &WorldHud::OnForceMoveMainNode});
    SupportBehavior::AddUpdateAction({this, &WorldHud::OnUpdate});
}

void WorldHud::Close() {
    SupportBehavior::RemoveUpdateAction({this, &WorldHud::OnUpdate});
    UIObject::Close();
}

void WorldHud::OnUpdate() {
    if (float now = TimeUtils::GetGameTime(); second_ == 0 || now - second_ > 1) {
        second_ = now;
        // If panels were closed in an unusual order, the main panel may still be hidden. Show it again.
        if (!group_->BlocksTouches() && Mgr::uiMgr()->IsMainPanelUncovered()) EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
        DataStatic::player()->CheckRefreshDailyTask();  // the date can change in any world and with any panel open
        EventScheduler::Inst().CountDay();
        bool isOver = IsOver();
        if (!isOver) Service<ITutorials>().CheckStarts();
        OnSecond();
        if (isOver) LeaveEndedWorld();
    }
    OnFrame();
}

// Ends a world whose last day has passed: closes its panels and returns to the harbour, where the player gets pending rewards.
void WorldHud::LeaveEndedWorld() {
    if (DataStatic::isSceneChange() || Service<ITutorials>().IsPanelOpen() || Service<IShop>().IsPurchaseInProgress()) return;
    for (const char* name : {"ChapterGiftPanel", "BattlePassPanel", "ShopPanel", "OfflinePanel", "TownRevenueBuffPanel", "MonopolyPanel", "ChristmasBingoPanel"}) {
        CFramework::UIObject* open = Mgr::uiMgr()->Get(name);
        // canBack is false while the dice roll. The dice board then closes when LeaveEndedWorld() runs again, after the roll.
        if (open && (open->canBack || open->ClassName() == "OfflinePanel")) Mgr::uiMgr()->Close(open, true, true);
    }
    if (CFramework::UIObject* top = Mgr::uiMgr()->GetTopLayer(); dynamic_cast<WorldSheet*>(top)) Mgr::uiMgr()->Close(top, false, true);
    if (!goingHome_.IsRunning() && Mgr::uiMgr()->TopLayerIsMainPanel()) goingHome_ = GoHome();
}
Routine WorldHud::GoHome() {
    OnChangeMainPanelMask(true);
    PromptPopPanel::ShowStr(Localized("Common_LastDayOver"));
    co_await RealSeconds(2.5f);
    DataStatic::player()->ChangeChapter(GameType::Normal, -1);
}

bool WorldHud::IsLastPanelClosing() { return Mgr::uiMgr()->CurPanelCount() <= (Service<ITutorials>().IsPanelOpen() ? 4 : 3); }

// [whether a panel closes; otherwise, one opens]
void WorldHud::OnMoveMainNode(const EventArgs& args) {
    if (!args.Get<bool>(0)) {
        Fade(false);
        OnCovered();
    } else if (IsLastPanelClosing()) {
        Fade(true);
        OnReturn(false);
    }
}

void WorldHud::OnForceMoveMainNode() {
    Fade(true);
    OnReturn(true);
}

void WorldHud::Fade(bool in) {
    Tweens::KillAll(m_go());  // start from the present transparency, because one panel may follow another
    group_->SetBlocksTouches(in);
    Tweens::Fade(group_.Get(), in ? 1.0f : 0.0f, in ? 0.5f : 0.1f).SetEase(Ease::Linear);
}

void WorldHud::OnChangeMainPanelMask(bool isOn) {
    isInputBlocked = isOn;
    Need<GameObject>(m_go(), "Mask")->SetActive(isOn);
    EvtDispatcher::Trigger(Events::OnCantTouchTopPanel, {isOn});
}
