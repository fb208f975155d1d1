#include "events/christmas/ChristmasBingoCell.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/christmas/ChristmasBingoModel.h"
#include "events/christmas/ChristmasSystem.h"

FIELDS_OF(ChristmasBingoCellCom, BingoCellCom, numText, backGround, frontGround, lockState, finishState, claimState)

static constexpr float BackgroundAnimateTime = 0.8f;

void ChristmasBingoCell::Init(GameObject* gameObject) {
    BingoCell::Init(gameObject);
    _panel = Need<ChristmasBingoCellCom>(gameObject);
    View().backGround->Object()->SetActive(false);
    ChristmasEvent().OnBingoCellGetReward.Add({this, [this](IBingoCell& paid) {
                                                   if (_bingoCell == &paid) UpdateView();
                                               }});
    EvtDispatcher::AddListener(Events::OnUpdateUI, {this, &ChristmasBingoCell::ShowAmount});
    View().onEnable.Add({this, [this] {
                             if (_bingoCell) UpdateView();
                         }});
    View().onDisable.Add({this, &ChristmasBingoCell::CompleteAll});
    OnBingoCellChanged.Add({this, &ChristmasBingoCell::CompleteAll});
}

void ChristmasBingoCell::OnClickItem() {
    if (!_bingoCell->IsGameCell() && _bingoCell->CanGetReward()) _bingoCell->GetReward();
}

// ---------------------------------------------------------------- look
std::string ChristmasBingoCell::GetSpriteByPropId(ePropId prize, bool isGameCell) {
    const char* colour = "blue";
    switch (prize) {
        case ePropId::Gem:
        case ePropId::LengendChest:
        case ePropId::ChristmasLegendManagerCard: colour = "yellow"; break;
        case ePropId::EpicChest:
        case ePropId::ChristmasAdvancedChest:
        case ePropId::ChristmasEpicManagerCard: colour = "purple"; break;
        case ePropId::ChristmasMoney: colour = isGameCell ? "grey" : "blue"; break;
        default: break;
    }
    return fmt::format("ChristmasAtlas/rec_chris_{}", colour);
}

// While the board changes, ChangeMap() updates each card at the moment when it is turned to its edge.
void ChristmasBingoCell::UpdateView() {
    if (!ChristmasEvent().isChangingBingoMap) Show();
}

// The prizes in coins depend on the village's income.
void ChristmasBingoCell::ShowAmount() {
    if (_bingoCell && !ChristmasEvent().isChangingBingoMap) View().numText->SetText(ChristmasBingoCellModel::GetRewardStr(*_bingoCell));
}

void ChristmasBingoCell::Show() {
    const IBingoCell& cell = *_bingoCell;
    const RewardItem& prize = cell.GetRewardItem();
    bool isPrize = !cell.IsGameCell(), isLocked = isPrize && cell.IsLocked();
    View().frontGround->SetActive(!isPrize && !cell.IsRewarded());
    View().lockState->SetActive(isLocked);
    View().finishState->SetActive(isPrize && cell.IsRewarded());
    View().claimState->SetActive(isPrize && !cell.IsRewarded() && cell.CanGetReward());
    View().BingoCellImg->SetSprite(isLocked ? "ChristmasAtlas/rec_chris_locked" : GetSpriteByPropId(prize.GetPropId(), !isPrize));
    View().imgImg->SetSprite(fmt::format("ChristmasAtlas/ic_{}", EnumName(prize.GetPropId())));
    View().imgImg->SetAlpha(isLocked ? 0.6f : 1);
    View().numText->SetText(ChristmasBingoCellModel::GetRewardStr(cell));
    View().numText->SetOutline({0.082f, 0.275f, 0.361f, 1}, isLocked ? 0 : 2);
    Need<Button>(gameObject())->SetInteractable(View().claimState->ActiveSelf());
}

void ChristmasBingoCell::Shine(float upTo, float delay) {
    View().backGround->Object()->SetActive(true);
    Tweens::Fade(View().backGround.Get(), upTo, AnimationTime).SetDelay(delay);
}
void ChristmasBingoCell::PlayParticle() const { EvtDispatcher::Trigger(Events::OnChristmasBingoCellPlayParticle, {View().imgImg->Object()->Position()}); }

// ---------------------------------------------------------------- opening
float ChristmasBingoCell::OnGetReward() {
    if (_lastBingoState) return 0;
    _lastBingoState = _bingoCell->IsRewarded();
    if (!_bingoCell->IsGameCell()) return 0;
    animations_.push_back(Open());
    return 2 * AnimationTime;
}

Routine ChristmasBingoCell::Open() {
    isTurning_ = true;
    GameObject* glow = View().backGround->Object();
    Tweens::CompleteAll(gameObject());
    Tweens::CompleteAll(glow);
    Turn(gameObject());
    View().backGround->SetAlpha(0);
    Shine(1);
    Tweens::Punch(glow, Tweens::Punched::Scale, {0.2f, 0.2f, 0}, BackgroundAnimateTime, 5, 0);
    Tweens::Punch(View().imgImg->Object(), Tweens::Punched::Scale, {0.3f, 0.3f, 0}, BackgroundAnimateTime, 5, 0);
    co_await Seconds(AnimationTime);
    View().frontGround->SetActive(false);
    PlayParticle();
    co_await Seconds(AnimationTime);
    EndTurn();
    co_await Seconds(BackgroundAnimateTime - 2 * AnimationTime);
    Shine(0);
}

// Unlocks the button for the next cell.
void ChristmasBingoCell::EndTurn() {
    if (std::exchange(isTurning_, false)) ChristmasEvent().SetBingoAnimationNotPlaying(true);
}

// ---------------------------------------------------------------- animations of the board
void ChristmasBingoCell::AddAnimation(const AnimateData& data) {
    if (!Add(data)) return;
    if (!gameObject()->ActiveInHierarchy()) return CompleteAll();
    std::erase_if(animations_, [](const Routine& show) { return !show.IsRunning(); });
    if (data.AnimateType == LineHighlight) animations_.push_back(HighlightLine(data));
    if (data.AnimateType == MapChange) animations_.push_back(ChangeMap(data));
}

// Begins after the glow of the opened cell, when no panel covers the board. All cells of a line fade out together.
Routine ChristmasBingoCell::HighlightLine(AnimateData data) {
    auto until = [](double time) { return Seconds(float(time - Clock::Now())); };
    double begins = Clock::Now() + double(BackgroundAnimateTime + AnimationTime), lasts = double(AnimationTime) * data.TotalData + 0.2;
    co_await until(begins);
    if (!ChristmasEvent().canShowLineAnimation()) {
        co_await Until([] { return ChristmasSystem::Instance().canShowLineAnimation(); });
        begins = Clock::Now();
    }
    Tweens::CompleteAll(View().backGround->Object());
    View().backGround->SetAlpha(0);
    Shine(1, AnimationTime * float(data.Index));
    co_await until(begins + lasts);
    if (!_bingoCell->IsGameCell()) {
        UpdateView();
        PlayParticle();
    }
    Shine(0);
    co_await until(begins + lasts + double(AnimationTime));
    View().backGround->Object()->SetActive(false);
    Drop(data);
    data.OnAnimationOver();
}

Routine ChristmasBingoCell::ChangeMap(AnimateData data) {
    co_await Until([] { return ChristmasSystem::Instance().canShowLineAnimation(); });
    co_await Seconds(AnimationTime * float(data.Index));
    Turn(gameObject(), {this, &ChristmasBingoCell::Show});
    co_await Seconds(2 * AnimationTime);
    Drop(data);
    data.OnAnimationOver();
}

// Ends all animations, because the card is hidden or gets another cell. Their callbacks still run, so that nothing waits for them.
void ChristmasBingoCell::CompleteAll() {
    for (Routine& show : std::exchange(animations_, {})) show.Stop();
    EndTurn();
    View().backGround->Object()->SetActive(false);
    for (const AnimateData& data : std::exchange(_animateData, {})) data.OnAnimationOver();
}
