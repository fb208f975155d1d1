#pragma once
// How long objects stay: AutoDestroyCom returns its object to its pool after a while, or destroys it when no pool has the object's name.
// AutoUnActiveCom switches its object off after a while. DontDestroyCom keeps its object when the scene changes.
#include "engine/scene/Object.h"

class AutoDestroyCom : public Component {
    REFLECTED
public:
    static void AutoDestroy(GameObject* go, float sec);
    void Reset();  // restarts the countdown
    void Awake() override;
    void Update() override;

private:
    float startTime = 0, duration = 0;  // scaled seconds; a duration of 0 keeps the object
};

class AutoUnActiveCom : public Component {
    REFLECTED
public:
    void Start() override;
    void FixedUpdate() override;
    void OnDestroy() override;  // switches the object off, whatever removed the component

private:
    float destroySec = 0, startSec = 0;
};

class DontDestroyCom : public Component {
    REFLECTED
public:
    void Awake() override;
};
