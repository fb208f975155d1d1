#pragma once
// A button that clicks when it is released and, unless trigerEvtTime_ is 0, repeatedly while it is held. Taps while it is disabled trigger
// onClickDisModel(), so that the game can show what is missing.
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/HoldToRepeat.h"

class SurpButton : public Button {
    REFLECTED
public:
    enum class ActionType { None, Scale, Brightness };
    Signal<>& onClickDisModel() { return onDisabledTap_; }
    Text* Title() const { return title_.Get(); }
    void TriggerClick();                     // like a tap; while disabled, triggers onClickDisModel() without a sound
    void CheckMissingComponent();            // finds the text named "Title"
    void StopClick() { _stopClick = true; }  // no more clicks until the next press, if the button repeats clicks
    const std::string& AudioName() const { return sound_; }
    void SetAudioName(std::string name) { sound_ = std::move(name); }
    bool CanContinuousClick() const { return canContinuousClick_.Get(); }
    void SetCanContinuousClick(bool can) { canContinuousClick_.Set(can); }

    void OnPointerDown(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override;
    void Awake() override;
    void Update() override;

private:
    void ShowPressed();
    Ref<Text> title_;
    float trigerEvtTime_ = 0.15f;  // seconds between repeated clicks at first; 0: no repeated clicks
    float changePer_ = 0.9f;       // factor on size or brightness while the button is pressed
    ActionType animationType_ = ActionType::None;
    // Seconds until a held button clicks at double speed, and at four times the speed.
    float acceptTriggerTime_ = 2, acceptTriggerMaxTime_ = 4;
    float PressTime = 0;
    bool _isPressed = false, _stopClick = false;
    HoldToRepeat hold_;
    ContinuousClick canContinuousClick_{true};
};
