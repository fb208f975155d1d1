#pragma once
// Boxes that fingers and rays hit and that notice each other. Things move by tweens and ways, so places are read afresh in
// each fixed step: switching a trigger on over something raises its enter step at the next one.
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

// Hears of boxes that touch one of its object's, neither of the two a trigger. Such pairs are only looked for while one of these is on.
class CollisionListener : public Component {
    REFLECTED
public:
    virtual void OnCollisionEnter(Collider&) {}
    virtual void OnCollisionStay(Collider&) {}
    virtual void OnCollisionExit(Collider&) {}
    void OnEnable() override;
    void OnDisable() override;
};

// A component of a world object that takes taps; the object has a box, and lies on the layer "Event".
struct IOnClick {
    virtual void OnClick() = 0;
protected:
    ~IOnClick() = default;
};
// The same for who must know where.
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
// The first box on the way, triggers included.
Hit RayCast(const Ray& ray, float length, uint32_t layers = AllLayers);
std::vector<Hit> RayCastAll(const Ray& ray, float length, uint32_t layers = AllLayers);  // nearest first
Hit SphereCast(const Ray& ray, float radius, float length, uint32_t layers = AllLayers);
// A vertical line through a point of the ground plane.
std::vector<Hit> VerticalLine(float x, float z, uint32_t layers = AllLayers);
bool Overlap(const BoxCollider& a, const BoxCollider& b);
std::vector<BoxCollider*> OverlapSphere(Vector3 center, float radius, uint32_t layers = AllLayers);

// Tells every component that takes taps, of the first object under the pixel on the layer "Event". What lies behind it gets
// nothing. False when nobody took it.
bool Tap(Vector2 pixels);
void StepFixed();
}  // namespace Physics
