#pragma once
// Ways through the world, and what rides along them. A way is drawn by points: straight legs with round corners, or a
// smooth curve through all of them. Positions on it are metres from its first point.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class Spline : public Component {
    REFLECTED
public:
    enum class Shape { Rounded, Smooth, Straight };
    float Length() const;
    bool Closed() const { return closed_; }
    Vector3 PointAt(float distance) const;      // in the world; beyond the ends of an open way: its ends
    Vector3 DirectionAt(float distance) const;
    float NearestTo(Vector3 worldPoint) const;  // the distance at which the way comes closest
    int PointCount() const { return int(points_.size()); }
    float DistanceOfPoint(int index) const;     // of a control point
    void SetPoints(std::vector<Vector3> points, bool closed, Shape shape = Shape::Smooth);

private:
    void Build() const;
    std::vector<Vector3> points_;  // "10 0 -15.4, ..."; local to the object
    std::vector<float> radii_;     // of rounded corners: one for each point, or one for all
    bool closed_ = false;
    Shape shape_ = Shape::Rounded;
    mutable std::vector<Vector3> line_;      // close enough together to be straight between
    mutable std::vector<float> at_, corners_;  // distances of the line's points, and of the control points
    mutable int last_ = 1;                   // where the last look-up ended: the next one is near
};

// Moves its object along a way.
class Follower : public Component {
    REFLECTED
public:
    Spline* GetSpline() const { return way_.Get(); }
    void SetSpline(Spline* way, float position = 0);
    float Position() const { return position_; }
    void SetPosition(float distance);
    float Part() const;  // of the whole way, 0 to 1
    void SetPart(float part);
    float Speed() const { return speed_; }  // metres a second; negative: backwards
    void SetSpeed(float speed) { speed_ = speed; }
    void SetPartsPerSecond(float speed);
    bool IsPaused() const { return paused_; }
    void SetPaused(bool paused) { paused_ = paused; }
    void SetOrientToPath(bool faces) { faces_ = faces; }
    void SetLoops(bool loops) { loops_ = loops; }
    Signal<>& OnEnd() { return onEnd_; }        // at the end of the way, before a looping rider begins again
    Signal<int>& OnPoint() { return onPoint_; }  // at each control point passed

    void OnEnable() override;
    void OnDisable() override;
    static void Step();

private:
    void Advance(float delta);
    bool Go(float to);
    void Place();
    Ref<Spline> way_;
    float position_ = 0, speed_ = 1;
    bool loops_ = true, faces_ = true, paused_ = false, atEnd_ = false;
    int listIndex_ = -1;
    uint32_t set_ = 0;  // how often somebody else put it somewhere
    Signal<> onEnd_;
    Signal<int> onPoint_;
};
