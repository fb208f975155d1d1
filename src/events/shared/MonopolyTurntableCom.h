#pragma once
// The wheel of stars on a dice board. It turns to the slot that was drawn, its star jumps out and hovers, and rests again when what it brought
// has been taken.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;
class Particles;

class MonopolyTurntableCom : public Component {
    REFLECTED
public:
    static constexpr int Slots = 8;
    void OnGetTurntableValueIndex(int index);  // turns; the light shines in the middle of what follows
    float Duration() const;                    // until its star hovers
    void PlayOpenAnimation();                  // the star jumps out
    float AnimationLength() const;             // so long
    void PlayStopAnimation();
    void Awake() override;

private:
    Routine Turn();
    void Shine(bool isOn);
    Ref<GameObject> turntable;
    Ref<Particles> lightParticle;
    Ref<ClipPlayer> animation_;
    Routine turning_;
};
