#pragma once
// Objects that leave by themselves: back to their pool, or for good; switched off after a while; or never with a scene.
#include "engine/scene/Object.h"

class AutoDestroyCom : public Component {
    REFLECTED
public:
    static void AutoDestroy(GameObject* go, float sec);
    void Reset();  // the countdown begins again
    void Awake() override;
    void Update() override;

private:
    float startTime = 0, duration = 0;  // 0: never
};

class AutoUnActiveCom : public Component {
    REFLECTED
public:
    void Start() override;
    void FixedUpdate() override;
    void OnDestroy() override;  // for whatever reason it goes, its object is off afterwards

private:
    float destroySec = 0, startSec = 0;
};

class DontDestroyCom : public Component {
    REFLECTED
public:
    void Awake() override;
};
