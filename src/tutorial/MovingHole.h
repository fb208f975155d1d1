#pragma once
// The bright hole that closes in on what the player should see, equally fast on every machine. A circle is its middle, its radius and
// how soft it is; a rectangle its left, lower, right and upper edge. All are units from the middle of the screen.
#include "engine/Math.h"

class MovingHole {
public:
    enum class Shape { Circle, Rectangle };
    void Open(Vector2 middle, Shape shape, Vector2 size = {0, 0});
    void Arrive();                // at once
    void MoveTo(Vector2 middle);  // with what it shows, on its way and afterwards
    void Pass(float seconds);     // as many steps as are due
    void Step();                  // a 60th of a second
    bool HasArrived() const { return hasArrived_; }
    Shape GetShape() const { return shape_; }
    const Vector4& Current() const { return now_; }

private:
    Shape shape_ = Shape::Circle;
    Vector2 middle_{0, 0};
    Vector4 now_{0, 0, 0, 0}, end_{0, 0, 0, 0};
    float due_ = 0;  // steps
    bool hasArrived_ = true;
};
