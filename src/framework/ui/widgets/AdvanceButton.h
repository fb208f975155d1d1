#pragma once
// The button of upgrades: it clicks the moment a finger presses it, and again and again while it is held. Its click
// listeners may clear CanTrigger to end that until the next press.
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/HoldToRepeat.h"

class AdvanceButton : public Button {
    REFLECTED
public:
    Signal<>& onClickDis() { return onDisabledTap_; }  // a press while it is disabled
    Signal<bool>& onInteractableChange() { return onInteractableChange_; }
    bool interactable() const { return interactable_; }
    void SetInteractable(bool on);  // tells its listeners each time
    bool CanTrigger() const { return canTrigger_; }
    void SetCanTrigger(bool can) { canTrigger_ = can; }
    // The button sells another thing from now on: a finger that still holds it doesn't buy that.
    void OnItemChanged();
    // The currency that it takes, see SpendGuard. A finger that still holds the button doesn't pay another currency than before.
    void SetCurrency(const std::string& picture, bool isPremium);
    bool CanContinuousClick() const { return canContinuousClick_.Get(); }
    void SetCanContinuousClick(bool can) { canContinuousClick_.Set(can); }
    // Paths of its normal and its disabled picture: "Texture/Common/btn_green".
    const std::string& NormalPic() const { return normalPic; }
    void SetNormalPic(const std::string& path);
    const std::string& DisPic() const { return disPic; }
    void SetDisPic(const std::string& path);
    // It changes its picture by itself when it is pressed or disabled. Whoever ends that chooses the picture with ChangePic.
    void SetSwapsPic(bool on) { swapsPic_ = on; }
    void ChangePic(bool value);  // to the normal one, or the disabled one

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override {}
    void Awake() override;
    void Update() override;
    void OnDisable() override;

protected:
    void ShowState() override;

private:
    void Press();
    void ScaleTo(float to);
    Tween scaling_;
    Signal<bool> onInteractableChange_;
    bool animate_ = true, swapsPic_ = true;
    std::string normalPic = "Texture/Common/btn_green", disPic = "Texture/Common/btn_dis";
    float triggerEvtTime_ = 0.1f, acceptTriggerTime_ = 0.5f, acceptTriggerMaxTime_ = 1;
    float TriggerEvtCounter = 0;
    bool canTrigger_ = true, isTouched_ = false;
    HoldToRepeat hold_;
    ContinuousClick canContinuousClick_{false};
};

// A plain button whose taps while it is disabled have a listener of their own.
class DelayPressButton : public Button {
    REFLECTED
public:
    Signal<>& onClickDis() { return onDisabledTap_; }
};
