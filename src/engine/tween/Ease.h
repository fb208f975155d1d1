#pragma once
// Easing curves: how a change is distributed over its time. All except Custom lead from 0 to 1; back curves may go beyond these values on the way.
#include <utility>
#include <vector>

enum class Ease : unsigned char {
    Linear,
    InSine, OutSine, InOutSine, OutInSine,
    InQuad, OutQuad, InOutQuad, OutInQuad,
    InCubic, OutCubic, InOutCubic, OutInCubic,
    InQuart, OutQuart, InOutQuart, OutInQuart,
    InQuint, OutQuint, InOutQuint, OutInQuint,
    InExpo, OutExpo, InOutExpo, OutInExpo,
    InCirc, OutCirc, InOutCirc, OutInCirc,
    InBack, OutBack, InOutBack,
    Custom,
};

float ApplyEase(Ease ease, float t, float overshoot = 1.70158f);

// A custom curve: (time, value) points in order of time, joined smoothly.
struct Curve {
    std::vector<std::pair<float, float>> points;
    float At(float time) const;
};
