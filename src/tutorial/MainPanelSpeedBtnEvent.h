#pragma once
// A button that makes the game run five times as fast while it is held, so that the player needn't wait for a ship or a crate in a
// tutorial. Its gauge only fills and is never used up.
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

class MainPanelSpeedBtnEvent : public Component, public IPointerDown, public IPointerUp {
    REFLECTED
public:
    static constexpr float HeldScale = 5;
    void AddBoostCallBack(bool isFull);
    void OnContainerLess();  // ends the speed-up if the button is held
    void OnPointerDown(PointerEvent& e) override;
    void OnPointerUp(PointerEvent& e) override;
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    void ShowHand(bool isShown);
    void Change(int index);
    Ref<GameObject> effect_, hand_, fullImage_, CircleTrans_;
    Ref<Image> fillImage_;
    float OpenTween_ = 700, MaxContainer_ = 1000, CurContainer_ = 10;
    int lastChange_ = -1;
    bool isDown_ = false;
    Tween pulse_;
};

// Like MainPanelSpeedBtnEvent, but without a gauge and a hand.
class SpeedBtnEvent : public Component, public IPointerDown, public IPointerUp {
    REFLECTED
public:
    void OnPointerDown(PointerEvent& e) override;
    void OnPointerUp(PointerEvent& e) override;

private:
    bool isDown_ = false;
};
