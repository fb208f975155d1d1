#pragma once
// A tween that a template defines: <component is="TweenPlayer" what="Scale" to="1.1 1.1 1" seconds="0.6" loops="-1" loop="Yoyo"/>. Code may
// play, pause or reverse it.
#include "engine/tween/Tween.h"

class TweenPlayer : public Component {
    REFLECTED
public:
    enum class What { Move, AnchorMove, Scale, Rotate, Fade, Size };
    void Play();
    void Pause() { tween_.Pause(); }
    void Restart();
    void PlayForwards();
    void PlayBackwards();
    void JumpToEnd();
    void Kill() { tween_.Kill(); }
    Signal<>& OnComplete() { return onComplete_; }
    void OnEnable() override;
    void OnDisable() override;

private:
    void Make();
    void Completed();
    What what_ = What::Scale;
    Vector3 to_{1, 1, 1};
    float seconds_ = 0.5f, delay_ = 0;
    int loops_ = 1;
    Loop loop_ = Loop::Restart;
    Ease ease_ = Ease::OutQuad;
    bool auto_ = true, relative_ = false, from_ = false, unscaled_ = false;
    Tween tween_;
    Signal<> onComplete_;
};
