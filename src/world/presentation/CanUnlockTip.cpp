#include "world/presentation/CanUnlockTip.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "models/BubbleInfo.h"
#include "models/neighbours/IWorldCamera.h"
#include "models/neighbours/Neighbour.h"

FIELDS_OF(CanUnlockTip, BubbleCom, bars_)

void CanUnlockTip::Awake() {
    PanelView::Awake();
    Need<Button>(icon_.Get())->OnClick().Add({this, &CanUnlockTip::OpenUI});
    EvtDispatcher::AddListener(Events::OnDestroyBubble, {this, &CanUnlockTip::OnDestroyInfluence}, false);
    EvtDispatcher::AddListener(Events::OnCantTouchTopPanel, {this, [this](const EventArgs& args) { isQuiet_ = args.Get<bool>(0); }}, false);
    for (Events event : {Events::OnTutorial, Events::OnLegoMachineUnlocked}) EvtDispatcher::AddListener(event, {this, [this] { Object()->Destroy(); }}, false);
}

void CanUnlockTip::Init(const BubbleInfo& info) {
    BubbleInfo marker = info;
    marker.ChangeScale = false;
    BubbleCom::Init(marker);
    target_ = info.target;
    if (info.Id == Cash) Need<Image>(icon_.Get(), "Picture")->SetSprite("coin");
}

void CanUnlockTip::OnDestroyInfluence(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId()) Object()->Destroy();
}

// In sight it keeps quiet. Else it stays beside the side buttons and between the bars, its arrow towards the thing.
void CanUnlockTip::LateUpdate() {
    const Vector2 Covered(40, bars_), Margin(170, bars_ + 185);  // design units
    const WorldCamera* camera = WorldCamera::Active();
    if (!camera || !target_) return;
    float unit = Canvas::WorldPerUnit();
    Vector2 there = camera->WorldToUi(target_->Position()) / unit, half = Canvas::ScreenUnits() * 0.5f;
    Vector2 place = glm::clamp(there, Margin - half, half - Margin);
    icon_->SetActive(!isQuiet_ && there != glm::clamp(there, Covered - half, half - Covered));
    Object()->SetPosition({place * unit, 0});
    Vector2 way = there - place;
    arrow_->SetAngles({0, 0, Math::Degrees(std::atan2(way.y, way.x))});
}

// What a tap on the thing itself would do, from wherever the camera is.
void CanUnlockTip::OpenUI() {
    if (!target_) return;
    Ask<IWorldCamera>().GoTo(target_->Position());
    if (auto* thing = target_->Get<IOnClick>()) thing->OnClick();
}
