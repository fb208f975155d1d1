#include "world/market/MarketRoomCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"
#include "ui/management/MarketRoomBuildPanel.h"
#include "ui/management/MarketRoomPanel.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/UnlockSignCom.h"
#include "world/production/SplineInitCom.h"

FIELDS_OF(MarketRoomCom, Component, locked_, plain_, grand_, doors_, sign_)

void MarketRoomCom::Init(MarketRoomModel& model, MarketRoomModel* before, Vector3 square, HouseType type) {
    model_ = &model;
    before_ = before;
    square_ = square;
    type_ = type;
    model.Register(this);
    JoinRing();
    float seconds = float(model.GetCurrentRefreshTime());
    next_ = TimeCounter(seconds, seconds);  // the first residents leave immediately
    auto on = [](Events event, EvtDispatcher::Handler handler) { EvtDispatcher::AddListener(event, std::move(handler)); };
    on(Events::OnMarketRoomUnlock, {this, &MarketRoomCom::OnMarketRoomUnlock});
    on(Events::OnMarketRoomRefreshLvChange, {this, &MarketRoomCom::OnMarketRoomRefreshLvChange});
    for (Events news : {Events::OnMainMoneyChange, Events::OnCurrencyChange}) on(news, {this, &MarketRoomCom::UpdateRoomState});
    if (IsUnlocked()) Open();
    UpdateRoomState();
}

void MarketRoomCom::Open() {
    SplineInitCom::AddMarketRoomVector(GetRoomId(), Object()->Position());
    if (SendsResidents()) ShowTimeLeft();
}

// ---------------------------------------------------------------- look
void MarketRoomCom::UpdateRoomState() {
    if (!model_) return;
    bool isOpen = IsUnlocked(), isGrand = model_->GetCurrentHyperState();
    bool isForSale = !isOpen && before_ && before_->GetBuildProgress() == BuildProgress::Unlock;
    locked_->SetActive(!isOpen);
    plain_->SetActive(isOpen && !isGrand);
    grand_->SetActive(isOpen && isGrand);
    sign_->Object()->SetActive(isForSale);
    if (isForSale) sign_->SetCanUnlock(model_->GetUnlockCost() <= Player().GetMoney());
    if (auto* box = Object()->Get<BoxCollider>()) box->SetEnabled(isOpen || isForSale);
}

// [house id]
void MarketRoomCom::OnMarketRoomUnlock(const EventArgs& args) {
    if (args.Get<int>(0) == GetRoomId()) {
        Mgr::effectMgr()->ShowUnlock(Object()->Position(), 6);
        PlayBuilt();
        Open();
    }
    UpdateRoomState();
}

void MarketRoomCom::OnMarketRoomRefreshLvChange() {
    next_.SetMaxTime(float(model_->GetCurrentRefreshTime()));
    EvtDispatcher::Trigger(Events::OnRefreshMarketRoomBubble, {InstanceId(), model_->GetCurrentRefreshTime()});
    UpdateRoomState();
}

void MarketRoomCom::OnClick() {
    if (IsUnlocked()) MarketRoomPanel::AddMarketRoom(*this);
    else if (model_) MarketRoomBuildPanel::OpenPanel(*model_);
}

// ---------------------------------------------------------------- residents
// In the market's village, only the tutorial's house sends residents until the market's tutorial is finished.
bool MarketRoomCom::SendsResidents() const {
    return IsUnlocked() && (isTutorial_ || type_ != HouseType::Market || Service<ITutorials>().HasFinishMarketTutorial());
}

void MarketRoomCom::Update() {
    if (!SendsResidents()) return;
    if (rest_ > 0) {
        if ((rest_ -= Clock::Delta()) <= 0) ShowTimeLeft();
        return;
    }
    next_.Step(Clock::Delta());
    if (next_.IsFinish()) Send();
}

// Sends one resident, or two from the third chapter on.
void MarketRoomCom::Send() {
    constexpr float Rest = 1;
    next_.Reset();
    rest_ = Rest;
    bool isShown = isTutorial_ && !Service<ITutorials>().HasFinishMarketTutorial();
    int doors = isShown ? 1 : std::clamp(Player().GetCurrentChapterUseIndex(), 1, doors_->ChildCount());
    for (int i = 0; i < doors; ++i) {
        ResidentCom* resident = ResidentCom::TakeResident();
        if (!resident) return;
        resident->isOnTutorial = isShown;
        if (isShown) guide_ = resident;
        resident->Visit(*model_, doors_->Position(), doors_->Child(i)->Position(), square_);
    }
}

void MarketRoomCom::TutorialRefresh() {
    isTutorial_ = true;
    next_ = TimeCounter(next_.MaxTime(), next_.MaxTime());  // the resident leaves immediately, even if the house has just sent others
    rest_ = 0;
    ShowTimeLeft();
}

// Shows the time until the next residents leave.
void MarketRoomCom::ShowTimeLeft() {
    if (!IsUnlocked() || std::exchange(isBubbleShown_, true)) return;
    bubble_.Id = InstanceId();
    bubble_.target = Object();
    bubble_.offset = {0, model_->GetCurrentHyperState() ? 5.6f : 3.8f, 0};  // above the roof
    bubble_.Scale = 0.7f;
    bubble_.time = next_.MaxTime();
    bubble_.onEnd = {this, [this] { isBubbleShown_ = false; }};
    EvtDispatcher::Trigger(Events::OnMarketAddTimeBubble, {&bubble_});
}
