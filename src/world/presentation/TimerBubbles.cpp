#include "world/presentation/TimerBubbles.h"

#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITowns.h"
#include "world/presentation/BubbleRequests.h"

FIELDS_OF(MachineTimeBubble, BubbleCom)
FIELDS_OF(RingBubble, BubbleCom)
FIELDS_OF(CircleTimeBubble, RingBubble)
FIELDS_OF(TimeCounterBubble, RingBubble)
FIELDS_OF(TownCircleTimeBubble, BubbleCom)
FIELDS_OF(SliderBubble, BubbleCom)

// ---------------------------------------------------------------- machines
void MachineTimeBubble::Awake() {
    PanelView::Awake();
    EvtDispatcher::AddListener(Events::OnMachineChangeCount, {this, &MachineTimeBubble::OnChangeCount});
    EvtDispatcher::AddListener(Events::OnMachineShowTime, {this, &MachineTimeBubble::OnShowTime});
    EvtDispatcher::AddListener(Events::OnFinishMchineTimeBubble, {this, &MachineTimeBubble::OnFinish});
}

void MachineTimeBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    ShowTimer(false);
    auto* batch = dynamic_cast<const TimeCounterBubbleInfo*>(&info);
    if (!batch) return;
    ShowPictures(*batch);
    countTxt_->SetText(fmt::format("{}/{}", batch->curFishCount, batch->needFishCount));
}

void MachineTimeBubble::ShowTimer(bool on) {
    timerGo_->SetActive(on);
    machineGo_->SetActive(!on);
}

void MachineTimeBubble::ShowPictures(const TimeCounterBubbleInfo& info) {
    seafoodIcon_->SetSprite(info.seafoodIcon);
    processIcon_->SetSprite(info.icon);
}

// [machine's cycle]
void MachineTimeBubble::OnChangeCount(const EventArgs& args) {
    auto& batch = *args.Get<TimeCounterBubbleInfo*>(0);
    if (batch.Id == BubbleId()) countTxt_->SetText(fmt::format("{}/{}", std::min(batch.curFishCount, batch.needFishCount), batch.needFishCount));
}

// [machine's cycle]
void MachineTimeBubble::OnShowTime(const EventArgs& args) {
    auto& batch = *args.Get<TimeCounterBubbleInfo*>(0);
    if (batch.Id != BubbleId()) return;
    ShowTimer(true);
    ShowPictures(batch);
    cycle_ = TimeCounter(batch.time, 0);
    runs_ = true;
}

// [bubble id]
void MachineTimeBubble::OnFinish(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId()) cycle_.SetCurrentTime(cycle_.MaxTime());
}

void MachineTimeBubble::Update() {
    if (!runs_) return;
    cycle_.Step(Clock::Delta());
    fill_->SetFillAmount(cycle_.CurrentTimePercent());
    if (!cycle_.IsFinish()) return;
    runs_ = false;
    ShrinkAway(0.7f);
}

// ---------------------------------------------------------------- rings that fill once
void RingBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    auto* timer = dynamic_cast<const TimeCounterBubbleInfo*>(&info);
    time_ = TimeCounter(timer ? timer->time : 0, 0);
    runs_ = true;
}

void RingBubble::Update() {
    if (runs_) {
        time_.Step(Clock::Delta());
        fill_->SetFillAmount(time_.CurrentTimePercent());
        if (!time_.IsFinish()) return;
        runs_ = false;
        isOver_ = true;
        OnClosed();
    }
    if (isOver_ && Leave()) isOver_ = false;
}

void CircleTimeBubble::Awake() {
    PanelView::Awake();
    EvtDispatcher::AddListener(Events::OnRefreshMarketRoomBubble, {this, &CircleTimeBubble::OnRefresh});
}

// [bubble id, seconds]
void CircleTimeBubble::OnRefresh(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId() && runs_) time_.SetMaxTime(float(args.Get<int>(1)));
}

bool CircleTimeBubble::Leave() {
    return ShrinkAway(0.5f, {this, [this] { Object()->Destroy(); }});
}

void TimeCounterBubble::Awake() {
    PanelView::Awake();
    EvtDispatcher::AddListener(Events::OnFinishMchineTimeBubble, {this, &TimeCounterBubble::OnFinish});
}

void TimeCounterBubble::Init(const BubbleInfo& info) {
    RingBubble::Init(info);
    auto* cycle = dynamic_cast<const TimeCounterBubbleInfo*>(&info);
    if (!cycle) return;
    profit_ = cycle->profit;
    pos_ = cycle->pos;
    isCrit_ = cycle->isCrit;
}

// [bubble id]
void TimeCounterBubble::OnFinish(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId()) time_.SetCurrentTime(time_.MaxTime());
}

void TimeCounterBubble::Pay() {
    Vector3 over = pos_ + Vector3(0, 1, 0);
    std::string amount = StringUtils::GetNumStr(profit_);
    if (isCrit_) EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {over, amount, true});
    else EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {over, amount});
    Player().SetMoney(Player().GetMoney() + profit_, false);
}

// ---------------------------------------------------------------- town
void TownCircleTimeBubble::Awake() {
    PanelView::Awake();
    EvtDispatcher::AddListener(Events::OnManagerLvChange, {this, &TownCircleTimeBubble::ShowManager});
}

void TownCircleTimeBubble::Init(const BubbleInfo& info) {
    building_ = info.SId;
    BubbleCom::Init(info);
    ShowManager();
}

void TownCircleTimeBubble::ShowManager() {
    bool isAuto = Service<ITowns>().CycleOf(building_).isAuto;
    bg_->SetSprite(isAuto ? "Main/TownAutoBar" : "ui/ring_track");
    fill_->SetSprite(isAuto ? "Main/TownAutoFill" : "ui/ring_fill");
    autoGo_->SetActive(isAuto);
}

void TownCircleTimeBubble::Update() { fill_->SetFillAmount(Service<ITowns>().CycleOf(building_).passed); }

// ---------------------------------------------------------------- buildings
void SliderBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    info_ = dynamic_cast<const SliderBubbleInfo*>(&info);
    if (info_ && info_->getProcess && info_->getProcess() >= info_->maxValue) info_.Clear();
    if (!info_) return Object()->SetActive(false);
    slider_->SetRange(info_->minValue, info_->maxValue);
    slider_->SetValue(info_->minValue);
    nextCheck_.SetCurrentTime(nextCheck_.MaxTime());
}

void SliderBubble::Update() {
    nextCheck_.Step(Clock::Delta());
    // Check this in every frame, so that the bubble closes as soon as the building is finished.
    if (info_ && info_->getProcess && info_->getProcess() >= info_->maxValue) {
        if (ShrinkAway(0.2f, {this, [this] { Object()->SetActive(false); }})) info_.Clear();
        return;
    }
    if (!info_ || !nextCheck_.IsFinish()) return;
    nextCheck_.Reset();
    if (info_->getProcess) slider_->SetValue(info_->getProcess());
    if (info_->getTimeStr) timeText_->SetText(info_->getTimeStr());
}
