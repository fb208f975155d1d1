#include "world/presentation/BeltBubble.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "models/BubbleInfo.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/presentation/CanUnlockTip.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

FIELDS_OF(BeltBubble, BubbleCom)

void BeltBubble::Awake() {
    PanelView::Awake();
    hand_->SetActive(false);
}

// Allows another belt to show its hand.
void BeltBubble::OnDestroy() {
    if (int& belt = AppStatic().beltWithHand; belt == BubbleId()) belt = -1;
}

void BeltBubble::Init(const BubbleInfo& info) {
    ShowHand(false);
    BubbleCom::Init(info);
    belt_ = info.target;
}

// Whether a machine for this belt's seafood is unlocked and no tutorial panel is open.
bool BeltBubble::IsNeeded() const {
    PlayerModel& player = *DataStatic::player();
    WharfModel* wharf = player.GetWharfById(BubbleId() + 1);
    return wharf && player.IsUnlockMachine(wharf->GetGenerateSeafoodType()) && !Service<ITutorials>().IsPanelOpen();
}

void BeltBubble::Update() {
    BeltEnergeSystem& belts = BeltEnergeSystem::Inst();
    TimeCounter* energy = DataStatic::isSceneChange() ? nullptr : belts.GetTimeCounter(WharfIndex(BubbleId()));
    if (!energy || energy->CurrentTime() > 0 || belts.GetHyperState(WharfIndex(BubbleId()))) {
        empty_.Reset();
        return ShowHand(false);
    }
    empty_.Step(Clock::Delta());
    int other = AppStatic().beltWithHand;
    ShowHand(empty_.IsFinish() && (other < 0 || other == BubbleId()) && IsNeeded());
}

bool BeltBubble::IsTapped() const {
    constexpr float Thumb = 50;
    if (BeltEnergeSystem::Inst().GetHyperState(WharfIndex(BubbleId()))) return false;
    return std::ranges::any_of(Input::PointersThisFrame(), [&](const PointerInput& finger) {
        return glm::distance(Canvas::PixelsToWorld(finger.position), Vector2(Object()->Position())) < Thumb * Canvas::WorldPerUnit();
    });
}

bool BeltBubble::PassTapToBelt() {
    for (const BeltBubble* belt : Scenes::FindAll<BeltBubble>()) {
        const WharfCom* wharf = belt->IsTapped() && SplineInitCom::inst() ? SplineInitCom::inst()->GetWharfComById(belt->BubbleId() + 1) : nullptr;
        if (!wharf) continue;
        wharf->mainBelt()->OnClick();
        return true;
    }
    return false;
}

void BeltBubble::ShowHand(bool on) {
    if (!hand_ || hand_->ActiveSelf() == on) return;
    hand_->SetActive(on);
    AppStatic().beltWithHand = on ? BubbleId() : -1;
    if (!on) return EvtDispatcher::Trigger(Events::OnDestroyBubble, {CanUnlockTip::Belt});
    BubbleInfo marker;
    marker.Id = CanUnlockTip::Belt;
    marker.target = belt_;
    EvtDispatcher::Trigger(Events::OnAddUnlockTipBubble, {&marker});
}
