#pragma once
// A tutorial joins the others where it is written, by one object beside its steps: who adds or removes one touches no other file.
//
//     static const Tutorial pier{{
//         .type = "Pier",
//         .order = 9,
//         .isDue = [] { return ProducedSalmon() >= 4; },
//         .isLate = &IsPastFirstChapter,
//         .steps = {Say("TutorialPier1"), Tap("PierWheel"), ...},
//     }};
#include "tutorial/TutorialScript.h"

class Tutorial {
public:
    explicit Tutorial(TutorialScript script);
    ~Tutorial();
    Tutorial(const Tutorial&) = delete;
    Tutorial& operator=(const Tutorial&) = delete;
    static std::vector<const TutorialScript*> All();  // by their places

private:
    TutorialScript script_;
};
