#include "world/production/TreasureCasesCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IRewardedVideos.h"
#include "models/interfaces/IShop.h"
#include "ui/pieces/EVipType.h"
#include "world/presentation/BeltBubble.h"
#include "world/presentation/BubbleRequests.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

FIELDS_OF(TreasureCasesCom, CasesCom)

TreasureCasesCom::TreasureCasesCom() = default;
TreasureCasesCom::~TreasureCasesCom() = default;

void TreasureCasesCom::Awake() {
    offer_ = std::make_unique<WorkerTopBubbleInfo>();
    offer_->type = EWorkerTopBubbleType::Money;
    offer_->target = Object();
    offer_->offset = {0, 4, 0};
    offer_->ChangeScale = false;  // keep its size at any zoom, large enough for a thumb
    processType_ = ProcessType::TreasureChest;
    EvtDispatcher::AddListener(Events::OnShowAdRewardGameObject, {this, &TreasureCasesCom::OnShowAdRewardGameObject});
    EvtDispatcher::AddListener(Events::OnADFinish, {this, &TreasureCasesCom::OnADFinish});
    Object()->SetActive(false);
}

// [kind of offer]
void TreasureCasesCom::OnShowAdRewardGameObject(const EventArgs& args) {
    if (args.Get<EVipType>(0) != EVipType::Chest || !SplineInitCom::IsInitializeAll() || Object()->ActiveSelf()) return;
    wharf_ = SplineInitCom::inst()->GetRandomWharf();
    if (!wharf_) return;
    MainConveyorBeltCom* belt = wharf_->mainBelt();
    isEndBelt_ = false;
    Object()->SetPosition(belt->GetSpline()->PointAt(0));
    WaitEnterBelt(belt, 0, false, 0.5f, false);
    Object()->SetLocalScale(Vector3(0));
    Tweens::Scale(Object(), 1, 0.3f).SetEase(Ease::OutBack);
    EvtDispatcher::Trigger(Events::OnAddWorkerTopBubble, {offer_.get()});
}

// Players who tap a belt's button may hit the crate instead. So a tap near the button of a belt that runs by taps counts for that belt, and
// so does any tap on the crate while the crate's belt has stopped or is being tapped.
void TreasureCasesCom::OnClick() {
    if (BeltBubble::PassTapToBelt()) return;
    MainConveyorBeltCom* belt = wharf_ && !isEndBelt_ ? wharf_->mainBelt() : nullptr;
    if (belt && belt->IsTurnedByHand()) return belt->OnClick();
    IRewardedVideos& videos = Service<IRewardedVideos>();
    if (!videos.IsRewardADReady() || (!Service<IShop>().HasNoad() && Need<SpendGuard>(Object())->IgnoresTap())) return;
    // Pay the amount that the bubble shows now. Pay for a watched video even if the crate has disappeared meanwhile.
    BigInteger money = NumberUtils::MultiFloat(DataStatic::player()->GetAllMachineIncomePerMin(), Const::TreasuseCaseReward) + 200;
    videos.ShowRewardAD("RV_G_treasure", {NoOwner, [money](bool isSeen) {
                                              if (!isSeen) return;
                                              PlayerModel& player = *DataStatic::player();
                                              player.SetMoney(player.GetMoney() + money, true);
                                              EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Chest});
                                          }});
}

// [kind of offer, whether it was taken]
void TreasureCasesCom::OnADFinish(const EventArgs& args) {
    if (args.Get<EVipType>(0) == EVipType::Chest && Object()->ActiveSelf()) Hide();
}

void TreasureCasesCom::OnReachEnd() {
    if (DataStatic::isSceneChange()) return;
    LeaveSlot();
    if (!isEndBelt_) {
        EvtDispatcher::Trigger(Events::OnBeforeSpecialBoxMoveEnd, {ProcessType::TreasureChest, this, wharf_->wharfModel()});
        return;
    }
    GoOverEnd(DataStatic::player()->GetCurrentChapterUseIndex() == 0 && wharf_->WharfId() == WharfIndex(1), {this, &TreasureCasesCom::HideWithButton});
}

// Hides the crate, and its button at the side of the screen.
void TreasureCasesCom::HideWithButton() {
    Hide();
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Chest, false});
}

void TreasureCasesCom::Hide() {
    Tweens::KillAll(Object());
    LeaveSlot();
    Object()->SetActive(false);
    EvtDispatcher::Trigger(Events::OnRemoveWorkerTopBubble, {offer_.get()});
}
