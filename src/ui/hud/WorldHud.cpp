#include "ui/hud/WorldHud.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/neighbours/ITutorials.h"
#include "tutorial/TutorialMgr.h"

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
        // Panels that closed in an unusual order leave no player without his menu.
        if (!group_->BlocksTouches() && Mgr::uiMgr()->TopLayerIsMainPanel()) EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
        TutorialMgr::CheckStarts();
        OnSecond();
    }
    OnFrame();
}

bool WorldHud::IsComingBack() { return Mgr::uiMgr()->CurPanelCount() <= (Ask<ITutorials>().IsPanelOpen() ? 4 : 3); }

void WorldHud::OnMoveMainNode(const EventArgs& args) {
    if (!args.Get<bool>(0)) {
        Fade(false);
        OnCovered();
    } else if (IsComingBack()) {
        Fade(true);
        OnReturn(false);
    }
}

void WorldHud::OnForceMoveMainNode() {
    Fade(true);
    OnReturn(true);
}

void WorldHud::Fade(bool in) {
    Tweens::CompleteAll(m_go());
    group_->SetBlocksTouches(in);
    Tweens::Fade(group_.Get(), in ? 1.0f : 0.0f, in ? 0.5f : 0.1f).SetEase(Ease::Linear);
}

void WorldHud::OnChangeMainPanelMask(bool isOn) {
    Need<GameObject>(m_go(), "Mask")->SetActive(isOn);
    EvtDispatcher::Trigger(Events::OnCantTouchTopPanel, {isOn});
}
