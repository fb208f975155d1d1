#pragma once
// How much of the world its camera shows: a factor from 0, the nearest, to 1, the farthest. Two fingers change it, others let it
// glide. Sizes are those of a screen of 9 to 16; a taller one shows as much from side to side.
#include <optional>

#include "engine/tween/Tween.h"
#include "engine/ui/Gestures.h"

class WorldCamera;

class CameraZoomController : public Component {
    REFLECTED
public:
    float Size() const;
    void SetSize(float size);
    float SizeOf(float zoomFactor) const;
    float CurrentZoomFactor() const;
    void RefreshZoom(float zoomFactor) { SetSize(SizeOf(zoomFactor)); }
    void SetZoom(float zoomFactor) { RefreshZoom(zoomFactor), StopZoomAnimated(); }
    void ZoomIn(float delta) { SetZoom(CurrentZoomFactor() + delta); }  // shows more: as when fingers close
    void ZoomOut(float delta) { SetZoom(CurrentZoomFactor() - delta); }
    void SetZoomAnimated(float zoomFactor, float duration, Callback<void()> completeCallback = {});
    Tween& GlideToSize(float size, float duration);
    void StopZoomAnimated();  // one of more than 2 s; what panels ask for runs to its end

    // While a panel hides the world: the nearest, where there is least to draw.
    void SetMinZoom();
    void ResetZoom();

    void SetControl(bool on) { canControl_ = on; }  // whether fingers zoom
    bool GetCanControl() const { return canControl_; }
    void Limit(float maxSize) { zoom_.y = std::min(zoom_.y, maxSize); }
    float MaxZoom() const { return zoom_.y; }
    float DistanceToGround() const;  // of the camera, along its view

    void Awake() override;
    void Start() override;

private:
    WorldCamera& Camera() const;
    void Fit();
    void OnPinch(const Gestures::Pinch& pinch);
    Vector2 zoom_{10, 50};  // the least and the greatest size
    float tall_ = 1;        // how much taller than 9 to 16 the screen is
    std::optional<float> hidden_;  // what to show again
    bool canControl_ = true, isInZoom_ = false;
    Tween glide_;
};
