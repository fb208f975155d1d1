#include "world/presentation/CanUnlockTip.h"

#include "core/EvtDispatcher.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "models/BubbleInfo.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/Service.h"

FIELDS_OF(CanUnlockTip, BubbleCom, bars_)

namespace {
struct Urgent {
    Ref<GameObject> marker;  // the marker for a belt; while it is visible, all others are hidden, because the belt's line earns nothing
};
}  // namespace

void CanUnlockTip::Awake() {
    PanelView::Awake();
    isHudBlocked_ = Need<GameObject>(Panel(), "Mask")->ActiveSelf();
    Need<Button>(icon_.Get())->OnClick().Add({this, &CanUnlockTip::OpenUI});
    EvtDispatcher::AddListener(Events::OnDestroyBubble, {this, &CanUnlockTip::OnDestroyInfluence});
    // [whether the top bar is locked]
    EvtDispatcher::AddListener(Events::OnCantTouchTopPanel, {this, [this](const EventArgs& args) { isHudBlocked_ = args.Get<bool>(0); }});
    for (Events event : {Events::OnTutorial, Events::OnLegoMachineUnlocked}) EvtDispatcher::AddListener(event, {this, [this] { Object()->Destroy(); }});
}

void CanUnlockTip::Init(const BubbleInfo& info) {
    BubbleInfo marker = info;
    marker.ChangeScale = false;
    BubbleCom::Init(marker);
    target_ = info.target;
    if (info.Id == -Const::MarketMoneyFullTip) ShowAsCash();
    if (info.Id != Belt) return;
    Need<Image>(icon_.Get(), "Picture")->SetSprite("energy");
    Context::Of<Urgent>().marker = icon_.Get();
}

void CanUnlockTip::ShowAsCash() {
    Need<Image>(icon_.Get(), "Picture")->SetSprite("coin");
    Need<Image>(icon_.Get())->SetSprite("Main/guide_cash_circle");
    auto* arrow = Need<Image>(arrow_.Get(), "Arrow");
    arrow->SetSprite("Main/guide_cash_arrow");
    arrow->SetColor({1, 1, 1, 1});
}

// [bubble id]
void CanUnlockTip::OnDestroyInfluence(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId()) Object()->Destroy();
}

// The panel that contains the marker, among other bubbles.
GameObject* CanUnlockTip::Panel() const { return Object()->Parent()->Parent(); }

bool CanUnlockTip::IsBelowButton(Vector2 place) const {
    auto hits = Pointers::HitsAt(place);
    return std::any_of(hits.begin(), hits.end(), [this](GameObject* hit) { return hit->IsChildOf(Panel()) && !hit->IsChildOf(Object()->Parent()); });
}

// Hides the marker while its target is in view. Otherwise keeps it beside the side buttons and between the bars, with its arrow towards the target.
void CanUnlockTip::LateUpdate() {
    const Vector2 Covered(40, bars_), Margin(170, bars_ + 185);  // design units from the edges of the screen
    const WorldCamera* camera = WorldCamera::Active();
    if (!camera || !target_) return;
    float unit = Canvas::WorldPerUnit();
    Vector2 there = camera->WorldToUi(target_->Position()) / unit, half = Canvas::ScreenUnits() * 0.5f;
    Vector2 place = glm::clamp(there, Margin - half, half - Margin);
    bool isHidden = there != glm::clamp(there, Covered - half, half - Covered) || (there != place && IsBelowButton(there * unit));
    const GameObject* urgent = Context::Of<Urgent>().marker.Get();
    icon_->SetActive(isHidden && !isHudBlocked_ && (!urgent || urgent == icon_.Get() || !urgent->ActiveSelf()));
    Object()->SetPosition({place * unit, 0});
    Vector2 way = there - place;
    arrow_->SetAngles({0, 0, Math::Degrees(std::atan2(way.y, way.x))});
}

// Moves the camera to the target. If the target takes taps, also taps it.
void CanUnlockTip::OpenUI() {
    if (!target_) return;
    Service<IWorldCamera>().GoTo(target_->Position());
    if (auto* thing = target_->Get<IOnClick>()) thing->OnClick();
}
