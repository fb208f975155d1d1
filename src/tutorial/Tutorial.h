#pragma once
// Registers a tutorial. To add one, write such an object into a .cpp, and its texts into content/texts; no other file changes:
//
//     static const Tutorial pier{{
//         .type = "Pier",
//         .order = 9,
//         .isDue = [] { return ProducedSalmon() >= 4; },
//         .isAlreadyKnown = &IsPastFirstChapter,
//         .steps = {Say("TutorialPier1"), Tap("PierWheel"), ...},
//     }};
#include "tutorial/TutorialScript.h"

class Tutorial {
public:
    explicit Tutorial(TutorialScript script);
    ~Tutorial();
    Tutorial(const Tutorial&) = delete;
    Tutorial& operator=(const Tutorial&) = delete;
    static std::vector<const TutorialScript*> All();  // sorted by `order`

private:
    TutorialScript script_;
};
