#include "events/town/GradeStars.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

FIELDS_OF(GradeStars, Component)

GradeStars::Grade GradeStars::Of(int lv) {
    int passed = std::max(lv - 1, 1);
    return {std::min(passed / 50 + 1, 3), passed / 10 % 5 + 1};
}

void GradeStars::Draw(Grade grade) {
    for (int i = 0; i < Object()->ChildCount(); ++i)
        Need<Image>(Object()->Child(i))->SetSprite(fmt::format("TownAtlas/ic_grade_star_{}", i < grade.filled ? grade.tier : 0));
    shown_ = grade;
}

// If the grade has changed, first completes an animation that is still running.
void GradeStars::ShowStarImage(int lv) {
    Grade grade = Of(lv);
    if (grade == target_) return;
    bool isFirst = target_.tier == 0;
    rising_.Stop();
    Draw(isFirst ? grade : target_);
    target_ = grade;
    if (!isFirst && Object()->ActiveInHierarchy()) rising_ = ShowStarEffect(grade);
    else Draw(grade);
}

Routine GradeStars::ShowStarEffect(Grade to) {
    for (int i = shown_.tier == to.tier ? 0 : shown_.filled; i-- > 0;) {
        Need<Image>(Object()->Child(i))->SetSprite("TownAtlas/ic_grade_star_0");
        co_await RealSeconds(0.05f);
    }
    Draw(to);
    GameObject* star = Object()->Child(to.filled - 1);
    Tweens::CompleteAll(star);
    Tweens::Scale(star, 1.12f, 0.2f).SetEase(Ease::OutBack).OnComplete({star, [star] { star->SetLocalScale(Vector3(1)); }});
}
