#pragma once
// The targets that tutorials point at or follow, by name. A target is found by its panel and its path there, or by a function, as all
// objects in the world are. Tutorials, tests and the robot all use these names, so that a renamed widget is corrected in one place. Write a
// tutorial's own targets beside it, and those of several tutorials into scripts/Harbour.cpp:
//
//     static const TutorialTargets targets{
//         {.name = "Tip", .find = &Tip},
//         {"Orders", "MainPanel", "Bottom/OrderBtn"},
//     };
#include <initializer_list>
#include <string_view>
#include <vector>

class GameObject;

struct Target {
    const char* name;
    const char* panel = "";           // the class of a widget's panel
    const char* path = "";            // path of the widget in its panel
    GameObject* (*find)() = nullptr;  // finds the target; if null, `panel` and `path` do
};

class TutorialTargets {
public:
    TutorialTargets(std::initializer_list<Target> targets);
    ~TutorialTargets();
    TutorialTargets(const TutorialTargets&) = delete;
    TutorialTargets& operator=(const TutorialTargets&) = delete;

private:
    std::vector<Target> targets_;
};

namespace Targets {
const Target* Named(std::string_view name);
GameObject* Find(std::string_view name);  // null while the target doesn't exist
}  // namespace Targets
