#pragma once
// Content that a finger drags freely. After the drag, the content glides to the nearest step of its grid, within the limits that its viewport sets.
#include "engine/ui/Widget.h"

class ScrollLimiterRect : public Component, public IDragBegin, public IDrag, public IDragEnd {
    REFLECTED
public:
    void OnDragBegin(PointerEvent&) override;
    void OnDrag(PointerEvent&) override;
    void OnDragEnd(PointerEvent&) override;
    void Awake() override;
    void Start() override;
    void FixedUpdate() override;
    virtual float ClampX(float originX) { return std::clamp(originX, min_.x, max_.x); }
    virtual float ClampY(float originY) { return std::clamp(originY, min_.y, max_.y); }

protected:
    void GlideTo(Vector2 target);
    UiRect* Rect() const { return Object()->MakeRect(); }
    Vector2 min_{0, 0}, max_{0, 0};  // limits of the content's position
    bool interactable_ = true, isLimit_ = true, isClamp_ = true, horizon_ = true, vertical_ = true;
    int horizonGap_ = 300, verticalGap_ = 300;  // size of the grid's steps

private:
    void FindRange();
    static float Snap(float x, float start, int gap);
    Ref<GameObject> viewport_;
    Vector2 m_currentPos{0, 0}, m_targetPos{0, 0}, m_init{0, 0};
    bool updatePos = false;
    // step_: share of the remaining distance that each fixed step covers. stopDistance_: remaining distance at which a glide ends; -1 lets
    // Awake() choose it.
    float step_ = 0.1f, stopDistance_ = -1;
};

// A ScrollLimiterRect with items of equal size: it knows the position that shows each item.
class ScrollLimiterList : public ScrollLimiterRect {
    REFLECTED
public:
    int ItemCount() const { return itemCount_; }
    void SetItemCount(int count);
    void Select(int index);
    void Awake() override;

private:
    void FindPlaces();
    Ref<GameObject> item_;
    int itemCount_ = 0;
    std::vector<Vector2> anchoredPositionList;
};
