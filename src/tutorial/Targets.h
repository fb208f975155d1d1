#pragma once
// Everything that tutorials point at or follow, by name. A widget is known by its panel and its path there, a thing in the world by who
// finds it. Tutorials, tests and the robot all ask here, so that a renamed widget is corrected in one place. A tutorial's own targets stand
// beside it, those of several in scripts/Harbour.cpp:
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
    const char* panel = "";               // the class of a widget's panel ...
    const char* path = "";                // ... and the way to the widget
    GameObject* (*find)() = nullptr;      // or something else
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
GameObject* Find(std::string_view name);  // none while it isn't there
}  // namespace Targets
