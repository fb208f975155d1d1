#pragma once
// The base of all bubbles: a widget that stays above an object of the world. If the object is destroyed, it stays above its last position.
#include "engine/time/Callback.h"
#include "framework/ui/PanelView.h"

struct BubbleInfo;

class BubbleCom : public PanelView {
    REFLECTED
public:
    int BubbleId() const { return id_; }
    virtual void Init(const BubbleInfo& info);  // call it again for the same object when something has changed
    void LateUpdate() override;
    void OnDisable() override;
    // Scale of bubbles that follow the zoom, for a camera of this size.
    static float ZoomOf(float cameraSize) { return std::clamp(30 / cameraSize, 0.5f, 5.0f); }

protected:
    void Open(float seconds);
    // Returns false while the bubble is opening or closing. Then it has no effect, and `done` is never called.
    bool ShrinkAway(float seconds, Callback<void()> done = {});
    bool IsScaling() const { return isScaling_; }
    void StandAtOnce() { isScaling_ = true; }  // call it before Init() in a bubble that has its own way of opening

private:
    float Size() const;
    void Grow(float grown);
    void Place();
    Ref<GameObject> target_;
    Vector3 offset_{0, 0, 0}, position_{0, 0, 0};  // position_ is the origin until the bubble had a position
    float scale_ = 1, grown_ = 1;                  // scale_: the bubble's own size; grown_: the part of it that has opened, from 0 to 1
    int id_ = 0;
    bool followsZoom_ = true, isScaling_ = false;
};
