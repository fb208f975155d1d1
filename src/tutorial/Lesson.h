#pragma once
// A lesson joins the others where it is written, by one object beside its steps: who adds or removes one touches no other file.
//
//     static const Lesson truck{{
//         .type = "Truck",
//         .place = 2,
//         .isDue = [] { return IsViewFree() && ProducedSalmon() >= 4; },
//         .isLate = &IsPastFirstChapter,
//         .steps = {Say("TutorialOrder1"), Tap("Orders"), ...},
//     }};
#include "tutorial/TutorialScript.h"

class Lesson {
public:
    explicit Lesson(TutorialScript script);
    ~Lesson();
    Lesson(const Lesson&) = delete;
    Lesson& operator=(const Lesson&) = delete;
    static std::vector<const TutorialScript*> All();  // by their places

private:
    TutorialScript script_;
};
