#pragma once
// A widget that stays over a thing of the world, and over the thing's last place when it is gone. All bubbles derive from it.
#include "engine/time/Callback.h"
#include "framework/ui/PanelView.h"

struct BubbleInfo;

class BubbleCom : public PanelView {
    REFLECTED
public:
    int BubbleId() const { return id_; }
    virtual void Init(const BubbleInfo& info);  // again for the same thing when something has changed
    void LateUpdate() override;
    void OnDisable() override;
    // How much larger a bubble is that follows the zoom of a camera of this size.
    static float ZoomOf(float cameraSize) { return std::clamp(30 / cameraSize, 0.5f, 5.0f); }

protected:
    void Open(float seconds);
    // False while it still opens or already closes: then nothing happens, and done never runs.
    bool ShrinkAway(float seconds, Callback<void()> done = {});
    bool IsScaling() const { return isScaling_; }
    void StandAtOnce() { isScaling_ = true; }  // before Init: it opens in a way of its own

private:
    float Size() const;
    void Grow(float grown);
    void Place();
    Ref<GameObject> target_;
    Vector3 offset_{0, 0, 0}, position_{0, 0, 0};  // the place is the origin while it has never had one
    float scale_ = 1, grown_ = 1;                  // its own size, and how much of it has opened
    int id_ = 0;
    bool followsZoom_ = true, isScaling_ = false;
};
