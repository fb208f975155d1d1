#pragma once
// Small motions that templates give to their parts.
#include "engine/ui/Widget.h"

// Turns all the time, in real time.
class Turns : public Component {
    REFLECTED
public:
    void Update() override;

private:
    float speed_ = 10;  // degrees a second, counter-clockwise
};

// Glides to one side all the time, in real time, and comes back from the other.
class Drifts : public Component {
    REFLECTED
public:
    void Update() override;

private:
    float speed_ = 20;  // units a second, to the right
};

// Begins to rise when it is shown, and says when it has arrived.
class Rises : public Component {
    REFLECTED
public:
    Signal<>& OnArrived() { return onArrived_; }
    void OnEnable() override;
    void Stop();
    void Linger(float seconds) { seconds_ += seconds; }  // before it is switched on

private:
    float height_ = 160, seconds_ = 1.6f;
    Signal<> onArrived_;
};

// Moves to and fro, like a hand that says: here. Of several hands on the screen only the newest is seen, or nobody knows where to tap.
class Beckons : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;

private:
    bool IsHand() const;  // an arrow asks for no tap
    Vector2 way_{0, 18};
    float seconds_ = 0.45f;
    Vector2 rest_{0, 0};
    Vector3 turn_{0, 0, 0};
};

// Grows to its size when it is shown, one after another with those beside it, and says when it has it.
// An object that starts larger than its size shrinks to it and fades in.
class PopsIn : public Component {
    REFLECTED
public:
    Signal<>& OnArrived() { return onArrived_; }
    void OnEnable() override;
    void Spring(float delay = 0);  // again, from nothing

private:
    float seconds_ = 0.3f, gap_ = 0.06f;
    float from_ = 0;  // scale at the start
    Signal<> onArrived_;
};

// Breathes and sways a little, in real time: a figure that looks on while the game stands or rushes.
class Breathes : public Component {
    REFLECTED
public:
    void Update() override;

private:
    float seconds_ = 2.4f, time_ = 0;
};

// A wave on a picture of the sea: it comes, glides a little and goes, in real time and in step with none beside it.
class LappingWave : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    float seconds_ = 5, way_ = 20, time_ = 0;
    Vector2 rest_{0, 0};
};

// Stands on a button without being a part of it: it sinks and shakes with the button.
class FollowsButton : public Component {
    REFLECTED
public:
    void LateUpdate() override;

private:
    Ref<Button> button_;
    bool measured_ = false;
    Vector3 offset_{0};  // from the button's middle
};
