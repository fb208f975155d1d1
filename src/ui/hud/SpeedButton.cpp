#include "ui/hud/SpeedButton.h"

#include "core/EvtDispatcher.h"
#include "core/TimeScaleStatic.h"
#include "engine/data/Fields.h"

FIELDS_OF(SpeedButton, Component, effect_, full_, circle_, hand_, fill_)

void SpeedButton::Start() {
    EvtDispatcher::AddListener(Events::OnTutorial, {this, [this] { Hold(false); }}, false);  // the next step begins at the usual pace
}

void SpeedButton::Hold(bool on) {
    constexpr float Rush = 5;
    if (std::exchange(isHeld_, on) != on && !TimeScaleStatic::IsGamePause()) TimeScaleStatic::inst()->SetGameTimeScale(on ? Rush : 1);
    Show();
}

void SpeedButton::Fill() {
    filled_ = 1;
    Show();
}

void SpeedButton::Show() {
    constexpr float Beats = 0.7f;
    if (effect_) effect_->SetActive(isHeld_);
    if (hand_) hand_->SetActive(!isHeld_);
    if (fill_) fill_->SetFillAmount(filled_);
    if (full_) full_->SetActive(filled_ >= 1);
    if (!circle_) return;
    Tweens::KillAll(circle_.Get());
    circle_->SetLocalScale(Vector3(1));
    if (filled_ > Beats) Tweens::Scale(circle_.Get(), 1.22f, 1).SetLoops(-1, Loop::Yoyo).SetUnscaled();
}
