#pragma once
// A camera over the world. The enabled one with the highest priority is active, and the view can blend from one camera to the next. Screen
// positions are pixels from the view's lower left corner.
#include "engine/render/Frame.h"
#include "engine/scene/Object.h"

struct Ray {
    Vector3 origin, direction;
    Vector3 At(float distance) const { return origin + direction * distance; }
    // Where the ray's line meets the level y = height; the origin when they are parallel.
    Vector3 AtHeight(float height) const;
};

class WorldCamera : public Component {
    REFLECTED
public:
    static WorldCamera* Active();  // null when no camera is enabled

    float Size() const { return size_; }  // metres from the middle to the upper edge of the view
    void SetSize(float size) { size_ = size; }
    float Near() const { return near_; }  // metres ahead; at least what is between Near() and Far() is visible
    float Far() const { return far_; }
    int Priority() const { return priority_; }
    void SetPriority(int priority) { priority_ = priority; }

    CameraView View() const;  // what it shows now, blends included; all conversions below use it
    Vector2 WorldToScreen(Vector3 point) const;
    Vector2 WorldToViewport(Vector3 point) const;  // 0 0 is lower left, 1 1 upper right
    bool IsInView(Vector3 point, float margin = 0) const;  // `margin` is a share of the view's width and height
    float Depth(Vector3 point) const;
    Vector3 ScreenToWorld(Vector2 pixels, float depth) const;
    Ray ScreenToRay(Vector2 pixels) const;
    // Position of UI that is pinned over a point, in the UI's world units.
    Vector2 WorldToUi(Vector3 point) const;

    void OnEnable() override;
    void OnDisable() override;
    // What is visible in this frame, blends included. False when there is no camera.
    static bool CurrentView(CameraView& view);
    static void Step();  // begins the blend to a new camera even if nothing is drawn

private:
    CameraView UnblendedView() const;  // as if no other camera had been active before
    float size_ = 26, near_ = -100, far_ = 100, blend_ = 0.5f;  // blend_: seconds to blend from the previous camera
    int priority_ = 0;
    bool dissolves_ = false;  // fades out the previous camera's last frame instead of moving from there
};
