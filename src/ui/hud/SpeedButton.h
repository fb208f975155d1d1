#pragma once
// The button that hurries a scene along: while a finger is on it the whole game runs five times as fast. The template of the same
// name has its looks; the tutorials show it where there is something to wait for.
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

class SpeedButton : public Component, public IPointerDown, public IPointerUp {
    LISTED
public:
    void Fill();  // to the top: its ring beats
    void OnPointerDown(PointerEvent&) override { Hold(true); }
    void OnPointerUp(PointerEvent&) override { Hold(false); }
    void Start() override;
    void OnEnable() override { Show(); }
    void OnDisable() override { Hold(false); }

private:
    void Hold(bool on);
    void Show();
    Ref<GameObject> effect_, full_, circle_, hand_;  // the glow under a finger, a full gauge's sign, the ring, a hand that points here
    Ref<Image> fill_;
    float filled_ = 0.01f;
    bool isHeld_ = false;
};
