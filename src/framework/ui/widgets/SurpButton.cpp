#include "framework/ui/widgets/SurpButton.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"

FIELDS_OF(SurpButton, Button, trigerEvtTime_, changePer_, animationType_, acceptTriggerTime_, acceptTriggerMaxTime_)

void SurpButton::Awake() {
    Button::Awake();
    canContinuousClick_.Begin();
    CheckMissingComponent();
    if (sound_.empty()) sound_ = "button";
}

void SurpButton::CheckMissingComponent() {
    if (title_) return;
    OrrinExtension::IterateGameObject(this, [this](GameObject* o) {
        if (o->Name() != "Title") return;
        if (Text* text = o->Get<Text>()) title_ = text;
    });
}

void SurpButton::OnPointerDown(PointerEvent& e) {
    Button::OnPointerDown(e);
    PressTime = 0;  // the button may have been released and pressed again within a frame
    hold_.Release();
}

void SurpButton::OnPointerClick(PointerEvent&) {
    if (interactable_) TriggerClick();
    else ExplainDisabled();
}

void SurpButton::TriggerClick() {
    if (!Object()->ActiveInHierarchy() || _stopClick) return;
    if (!interactable_) return onDisabledTap_();
    if (!Interactable()) return;
    AnyClick()(*this);
    onClick_();
}

void SurpButton::Update() {
    Button::Update();
    bool pressed = IsPressed() && Interactable() && Pointers::Reaches(*Object());
    if (std::exchange(_isPressed, pressed) != pressed) ShowPressed();
    if (!CanContinuousClick()) return;
    if (!pressed || trigerEvtTime_ <= 0) {
        PressTime = 0;
        hold_.Release();
        _stopClick = false;
        return;
    }
    if (PressTime > trigerEvtTime_ * hold_.Factor()) {
        PressTime = 0;
        TriggerClick();
    }
    PressTime += Clock::Delta();
    hold_.Advance(Clock::Delta(), acceptTriggerTime_, acceptTriggerMaxTime_);
}

void SurpButton::ShowPressed() {
    float to = _isPressed ? changePer_ : 1;
    if (animationType_ == ActionType::Scale) Tweens::Scale(Object(), to, 0.15f);
    Graphic* target = Object()->Get<Graphic>();
    if (animationType_ == ActionType::Brightness && target) target->SetColor({to, to, to, 1});
}
