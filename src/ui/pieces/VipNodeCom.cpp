#include "ui/pieces/VipNodeCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(VipNodeCom, Component)

void VipNodeCom::Init(EVipType type) {
    type_ = type;
    if (Button* button = Object()->Get<Button>(); button && type != EVipType::Chest)
        button->OnClick().Add({this, [this] {
                                   if (OpenVipPannel) OpenVipPannel(type_);
                               }});
    EvtDispatcher::AddListener(Events::OnADFinish, {this, &VipNodeCom::OnADFinish});
    EvtDispatcher::AddListener(Events::OnHasNoADChange, {this, &VipNodeCom::ShowPrice});
}

// Shows the video symbol, unless the gift is free: the first one is, and with the ad-free game all are.
void VipNodeCom::ShowPrice() {
    bool isFree = Service<IShop>().HasNoad() || !Service<ITutorials>().HasFinishVipAdTutorial();
    Need<GameObject>(Object(), "Capsule")->SetActive(!isFree);
}

void VipNodeCom::Init(EVipType type, float seconds) {
    Init(type);
    // [kind of offer] or []
    EvtDispatcher::AddListener(Events::OnShowHelicopter, {this, [this, seconds](const EventArgs& args) {
                                                              if (args.Count() && args.Get<EVipType>(0) == type_) Active(seconds);
                                                          }});
}

bool VipNodeCom::CanCome() const { return EvtDispatcher::HasEvent(Events::OnShowAdRewardGameObject) && (type_ == EVipType::Chest || OpenVipPannel); }

void VipNodeCom::Active(float time) {
    secondsLeft_ = time;
    ChangeMainPanel(true);
    Show();
}

void VipNodeCom::ChangeMainPanel(bool isShown) {
    if (DataStatic::isSceneChange() || Object()->ActiveSelf() == isShown) return;
    Object()->SetActive(isShown);
    if (isShown) ShowPrice();
    else OnGone();
}

// The buttons of VIPs who sail or fly slide in from the edge of the screen, followed by their pictures.
void VipNodeCom::Show() {
    if (type_ != EVipType::VipShip && type_ != EVipType::Helicopter && type_ != EVipType::TownPuffer) return;
    for (const char* part : {"BG", "Sea", "Capsule"}) SlideIn(part, 0);
    SlideIn("IconImg", m_animateDelay);
    GameObject* sky = Need<GameObject>(Object(), "Sky");
    Tweens::CompleteAll(sky);
    Tweens::Scale(sky, Vector3(0), 0.3f).SetDelay(m_animateDelay + m_animateTime).SetFrom();
}
void VipNodeCom::SlideIn(const char* part, float delay) {
    GameObject* moved = Need<GameObject>(Object(), part);
    Tweens::CompleteAll(moved);
    Tweens::AnchorMove(moved, {234, 0}, m_animateTime).SetDelay(delay).SetEase(Ease::OutCubic).SetRelative().SetFrom();
}

void VipNodeCom::Update() {
    secondsLeft_ -= Clock::Delta();
    if (secondsLeft_ >= 0) return;
    ChangeMainPanel(false);
    EvtDispatcher::Trigger(Events::OnADFinish, {type_, false});
}

// [kind of offer, ...]
void VipNodeCom::OnADFinish(const EventArgs& args) {
    if (args.Get<EVipType>(0) == type_) ChangeMainPanel(false);
}
