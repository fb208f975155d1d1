#pragma once
// The eye over the world. Several may exist, the enabled one with the highest priority sees; between two of them the
// picture blends for a moment. Screen positions are pixels from the lower left corner of the picture.
#include "engine/render/Frame.h"
#include "engine/scene/Object.h"

struct Ray {
    Vector3 origin, direction;
    Vector3 At(float distance) const { return origin + direction * distance; }
    // Where it meets the level y = height; the origin when it never does.
    Vector3 AtHeight(float height) const;
};

class WorldCamera : public Component {
    REFLECTED
public:
    static WorldCamera* Active();  // none when no scene has one

    float Size() const { return size_; }  // world units from the middle to the upper edge
    void SetSize(float size) { size_ = size; }
    float Near() const { return near_; }  // what it sees, along its view
    float Far() const { return far_; }
    int Priority() const { return priority_; }
    void SetPriority(int priority) { priority_ = priority; }

    CameraView View() const;  // what it shows now: all conversions below go by it
    Vector2 WorldToScreen(Vector3 point) const;
    Vector2 WorldToViewport(Vector3 point) const;  // 0 0 lower left, 1 1 upper right
    bool IsInView(Vector3 point, float margin = 0) const;  // a part of the picture's width and height
    float Depth(Vector3 point) const;
    Vector3 ScreenToWorld(Vector2 pixels, float depth) const;
    Ray ScreenToRay(Vector2 pixels) const;
    // Where UI stands that is pinned over a point: UI world units.
    Vector2 WorldToUi(Vector3 point) const;

    void OnEnable() override;
    void OnDisable() override;
    // What is seen this frame, blends included.
    static bool CurrentView(CameraView& view);
    static void Step();  // a blend begins in the frame of its change, whether or not somebody looks

private:
    CameraView UnblendedView() const;  // as if it had always been the one that sees
    float size_ = 26, near_ = -100, far_ = 100, blend_ = 0.5f;  // seconds to blend from the camera before
    int priority_ = 0;
    bool dissolves_ = false;  // what it shows lies too far off to glide there: one picture fades into the other
};
