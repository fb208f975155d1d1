#pragma once
// The five stars of a house's grade. Every ten levels, one more star is filled. Every fifty levels, they start again with one star in the
// next of three colours. The third colour stays.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class GradeStars : public Component {
    REFLECTED
public:
    void ShowStarImage(int lv);  // animates the change since the last call

private:
    struct Grade {
        int tier, filled;
        bool operator==(const Grade&) const = default;
    };
    static Grade Of(int lv);
    void Draw(Grade grade);
    Routine ShowStarEffect(Grade to);
    Grade shown_{0, 0}, target_{0, 0};
    Routine rising_;
};
