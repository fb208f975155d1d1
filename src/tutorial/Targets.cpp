#include "tutorial/Targets.h"

#include "engine/Log.h"
#include "engine/scene/Object.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"

static std::vector<const std::vector<Target>*>& KnownLists() {
    static std::vector<const std::vector<Target>*> lists;
    return lists;
}

TutorialTargets::TutorialTargets(std::initializer_list<Target> targets) : targets_(targets) { KnownLists().push_back(&targets_); }
TutorialTargets::~TutorialTargets() { std::erase(KnownLists(), &targets_); }

const Target* Targets::Named(std::string_view name) {
    for (const std::vector<Target>* list : KnownLists())
        for (const Target& target : *list)
            if (target.name == name) return &target;
    Log::Error("there is no tutorial target {}", name);
    return nullptr;
}

GameObject* Targets::Find(std::string_view name) {
    const Target* target = Named(name);
    if (!target) return nullptr;
    if (target->find) return target->find();
    CFramework::UIObject* open = Mgr::uiMgr()->Get(target->panel);
    return open && !open->IsLeaving() && open->m_go() ? open->m_go()->Find(target->path) : nullptr;
}
