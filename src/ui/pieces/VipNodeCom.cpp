#include "ui/pieces/VipNodeCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"

FIELDS_OF(VipNodeCom, Component)

void VipNodeCom::Init(EVipType type) {
    type_ = type;
    if (Button* button = Object()->Get<Button>(); button && type != EVipType::Chest)
        button->OnClick().Add({this, [this] {
                                   if (OpenVipPannel) OpenVipPannel(type_);
                               }});
    EvtDispatcher::AddListener(Events::OnADFinish, {this, &VipNodeCom::OnADFinish}, false);
}

void VipNodeCom::Init(EVipType type, float seconds) {
    Init(type);
    EvtDispatcher::AddListener(Events::OnShowHelicopter, {this, [this, seconds](const EventArgs& args) {
                                                              if (args.Count() && args.Get<EVipType>(0) == type_) Active(seconds);
                                                          }}, false);
}

bool VipNodeCom::CanCome() const { return EvtDispatcher::HasEvent(Events::OnShowAdRewardGameObject) && (type_ == EVipType::Chest || OpenVipPannel); }

void VipNodeCom::Active(float time) {
    left_ = time;
    ChangeMainPanel(true);
    Show();
}

void VipNodeCom::ChangeMainPanel(bool isShown) {
    if (DataStatic::isSceneChange() || Object()->ActiveSelf() == isShown) return;
    Object()->SetActive(isShown);
    if (!isShown) OnGone();
}

void VipNodeCom::Show() {
    Object()->SetLocalScale(Vector3(0));
    Tweens::Scale(Object(), 1, 0.4f).SetEase(Ease::OutBack);
}

void VipNodeCom::Update() {
    left_ -= Clock::Delta();
    if (left_ >= 0) return;
    ChangeMainPanel(false);
    EvtDispatcher::Trigger(Events::OnADFinish, {type_, false});
}

void VipNodeCom::OnADFinish(const EventArgs& args) {
    if (args.Get<EVipType>(0) == type_) ChangeMainPanel(false);
}
