#pragma once
// A lesson joins the others where it is written, by one object beside its steps: who adds or removes one touches no other file.
//
//     static const Lesson pier{{
//         .type = "Pier",
//         .place = 9,
//         .isDue = [] { return ProducedSalmon() >= 4; },
//         .isLate = &IsPastFirstChapter,
//         .steps = {Say("TutorialPier1"), Tap("PierWheel"), ...},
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
