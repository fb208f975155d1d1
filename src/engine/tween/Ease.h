#pragma once
// Easing curves: how a change is spread over its time. 0 and 1 are the ends; back and own curves may go beyond.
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

// A curve of one's own: points (time, value) from left to right, joined smoothly.
struct Curve {
    std::vector<std::pair<float, float>> points;
    float At(float time) const;
};
