#include "tutorial/Tutorial.h"

static std::vector<const TutorialScript*>& KnownScripts() {
    static std::vector<const TutorialScript*> scripts;
    return scripts;
}

Tutorial::Tutorial(TutorialScript script) : script_(std::move(script)) {
    if (script_.flag == TutorialModel::Flag()) script_.flag.name = script_.type.text;
    KnownScripts().push_back(&script_);
}
Tutorial::~Tutorial() { std::erase(KnownScripts(), &script_); }

// Sorted by order, then by name, because the order in which static objects are created differs between builds.
std::vector<const TutorialScript*> Tutorial::All() {
    auto scripts = KnownScripts();
    auto place = [](const TutorialScript* script) { return std::make_pair(script->order, script->type.text); };
    std::sort(scripts.begin(), scripts.end(), [&](auto* a, auto* b) { return place(a) < place(b); });
    return scripts;
}
