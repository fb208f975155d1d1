#pragma once
// Boxes that taps and rays hit, and that notice when they touch each other. Tweens and paths move the objects, so each fixed step reads
// their positions anew: a trigger that is switched on over another box reports it in the next step.
#include <vector>

#include "engine/render/WorldCamera.h"
#include "engine/scene/Object.h"

class Collider : public Component {
    REFLECTED
public:
    ~Collider() override = 0;
    bool IsTrigger() const { return trigger_; }
    void SetTrigger(bool on) { trigger_ = on; }
    void OnEnable() override;
    void OnDisable() override;

protected:
    bool trigger_ = false;
    int listIndex_ = -1;
};

class BoxCollider : public Collider {
    REFLECTED
public:
    Vector3 Center() const { return center_; }
    Vector3 Size() const { return size_; }
    void SetSize(Vector3 size) { size_ = size; }

private:
    Vector3 center_{0, 0, 0}, size_{1, 1, 1};
};

// Is called when a box of its object touches a box of another object, and neither is a trigger. Without an enabled CollisionListener on one
// of the two objects, such contacts aren't looked for.
class CollisionListener : public Component {
    REFLECTED
public:
    virtual void OnCollisionEnter(Collider&) {}
    virtual void OnCollisionStay(Collider&) {}
    virtual void OnCollisionExit(Collider&) {}
    void OnEnable() override;
    void OnDisable() override;
};

// For components of world objects that can be tapped. The object needs a BoxCollider and the layer "Event".
struct IOnClick {
    virtual void OnClick() = 0;
protected:
    ~IOnClick() = default;
};
// Like IOnClick, with the tapped point in the world.
struct IOnClickPoint {
    virtual void OnClick(Vector3 point) = 0;
protected:
    ~IOnClickPoint() = default;
};

namespace Physics {
struct Hit {
    BoxCollider* collider = nullptr;
    Vector3 point{0, 0, 0};
    float distance = 0;
    explicit operator bool() const { return collider != nullptr; }
};
constexpr uint32_t AllLayers = ~0u;
// The first box that the ray hits, triggers included.
Hit RayCast(const Ray& ray, float length, uint32_t layers = AllLayers);
std::vector<Hit> RayCastAll(const Ray& ray, float length, uint32_t layers = AllLayers);  // nearest first
Hit SphereCast(const Ray& ray, float radius, float length, uint32_t layers = AllLayers);
// The boxes on the vertical line at x and z, highest first.
std::vector<Hit> VerticalLine(float x, float z, uint32_t layers = AllLayers);
bool Overlap(const BoxCollider& a, const BoxCollider& b);
std::vector<BoxCollider*> OverlapSphere(Vector3 center, float radius, uint32_t layers = AllLayers);

// Finds the nearest object on the layer "Event" under the pixel, and calls OnClick() of its components. Objects behind it get no tap. False
// when there was nothing to call.
bool Tap(Vector2 pixels);
void StepFixed();
}  // namespace Physics
