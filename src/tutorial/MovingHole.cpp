#include "tutorial/MovingHole.h"

void MovingHole::Open(Vector2 middle, Shape shape, Vector2 size) {
    constexpr float Wide = 2000, Radius = 200;
    shape_ = shape;
    middle_ = middle;
    hasArrived_ = false;
    if (shape == Shape::Circle) {
        now_ = Vector4(middle, Wide, 0.0f);
        end_ = Vector4(middle, Radius, Wide);
    } else {
        now_ = Vector4(middle, middle + Wide);
        end_ = Vector4(middle - size / 2.0f, middle + size / 2.0f);
    }
}

void MovingHole::Arrive() {
    now_ = end_;
    hasArrived_ = true;
}

void MovingHole::MoveTo(Vector2 middle) {
    Vector2 by = middle - std::exchange(middle_, middle);
    Vector4 way(by, shape_ == Shape::Circle ? Vector2(0, 0) : by);
    now_ += way;
    end_ += way;
}

void MovingHole::Pass(float seconds) {
    constexpr float Pace = 60, Rounding = 0.01f;
    for (due_ += seconds * Pace; due_ > 1 - Rounding; --due_) Step();
}

void MovingHole::Step() {
    constexpr float Narrower = 100, Near = 10;
    if (hasArrived_) return;
    hasArrived_ = shape_ == Shape::Circle ? now_.z <= end_.z : std::abs(now_.x - end_.x) <= Near;
    if (hasArrived_) Arrive();
    else if (shape_ == Shape::Circle) now_.z -= Narrower;
    else now_ += (end_ - now_) * 0.1f;
}
