#pragma once
// Pans, coasts and zooms within bounds, and moves to what was tapped.
#include <optional>

#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Gestures.h"
#include "world/presentation/IWorldCamera.h"

class HarbourCamera : public Component, public IWorldCamera {
    LISTED
public:
    void Start() override;
    void Update() override;
    void LookAt(Vector3 ground, float size, float seconds = 0.6f);
    void FocusOn(Vector3 point, float coveredBelow) override;
    void Release() override;
    Vector3 Ground() const;  // what lies in the middle of the picture

private:
    void Fit();
    void OnDrag(Vector2 position, Vector2 way);
    void OnDragEnd(Vector2 speed);
    void OnPinch(const Gestures::Pinch& pinch);
    void Move(Vector2 pixels);
    void Place(Vector3 position);
    Vector4 bounds_{-1000, -1000, 1000, 1000};  // least x and z, greatest x and z
    Vector2 sizes_{10, 50}, speed_{0, 0};
    float tall_ = 1;  // how much taller than 9 to 16 the screen is
    // Where the view was before it came close to something, until it is there again.
    std::optional<Vector3> home_;
    float homeSize_ = 0;  // 0: it has that size
    bool isHeld_ = false;
    Tween way_, zoom_;
    Vector4 whole_{0, 0, 0, 0};  // the harbour's middle, and the size that shows all of it in a wide window
};
