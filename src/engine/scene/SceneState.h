#pragma once
// What objects and scenes share behind their headers; for Object.cpp and Scene.cpp only.
#include "engine/Context.h"
#include "engine/scene/Scene.h"

struct SceneState {
    // Components whose steps run each frame, in the order in which they came; holes are closed between frames.
    struct StepList {
        std::vector<Component*> components;
        bool holes = false;
    };
    StepList steps[3];  // update, fixed, late
    std::vector<Component*> starts;
    std::vector<GameObject*> leavingObjects;     // roots of destroyed subtrees
    std::vector<Component*> leavingComponents;   // destroyed alone
    std::vector<std::unique_ptr<Scene>> scenes;  // the first stays, the second is active
    std::unique_ptr<SceneLoad> loading, placed;  // the next one, and the one whose scene stands
    Signal<const std::string&> onLoaded;

    SceneState();
    ~SceneState();
    static SceneState& Get() { return Context::Of<SceneState>(); }

    void List(Component& component);    // into the lists of its steps
    void Unlist(Component& component);
    void RunStep(int list, void (Component::*step)(), const char* name);
    void RunLastSteps(GameObject& object);
    void Clear(Scene& scene);
    static void Guard(Component& component, void (Component::*step)(), const char* name);
};
