#pragma once
// The game's usual button: it clicks when it is let go, and again and again while it is held. Taps while it is disabled have
// a listener of their own, which leads to what is missing.
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/HoldToRepeat.h"

class SurpButton : public Button {
    REFLECTED
public:
    enum class ActionType { None, Scale, Brightness };
    Signal<>& onClickDisModel() { return onDisabledTap_; }
    Text* Title() const { return title_.Get(); }
    void TriggerClick();  // as a tap does, also while it is disabled
    void CheckMissingComponent();  // takes the text named "Title"
    void StopClick() { _stopClick = true; }  // until it is let go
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
    float trigerEvtTime_ = 0.15f;  // seconds between two clicks; 0: no repeating
    float changePer_ = 0.9f;       // size or brightness under a finger
    ActionType animationType_ = ActionType::None;
    float acceptTriggerTime_ = 2, acceptTriggerMaxTime_ = 4;  // held for so long it clicks twice, four times as fast
    float PressTime = 0;
    bool _isPressed = false, _stopClick = false;
    HoldToRepeat hold_;
    ContinuousClick canContinuousClick_{true};
};
