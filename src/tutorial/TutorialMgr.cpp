#include "tutorial/TutorialMgr.h"

#include "tutorial/TutorialPanel.h"

const TutorialScript* TutorialMgr::ScriptOf(TutorialType type) {
    static const TutorialScript* const scripts[] = {&TutorialScripts::newPlayer};
    for (const TutorialScript* script : scripts)
        if (script->type == type) return script;
    return nullptr;
}

bool TutorialMgr::Start(TutorialType type) {
    const TutorialScript* script = ScriptOf(type);
    return script && TutorialPanel::Begin(*script);
}

void TutorialMgr::CheckStarts() {}
