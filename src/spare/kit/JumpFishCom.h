#pragma once
// A fish that leaps out of the water beside a ship, once or again and again, and isn't seen in between.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class JumpFishCom : public Component {
    REFLECTED
public:
    void Init();
    void Play(GameObject* target = nullptr);  // one leap, towards it
    void StartJump(int jumpTimes, GameObject* target = nullptr);
    void EndJump();  // the one that is in the air still comes down

private:
    float Leap() const { return 2.1f / m_speed; }  // seconds
    Routine Jump(int times, Ref<GameObject> target);
    Ref<GameObject> m_fish, m_magicBuffPos;  // the splash rises there
    float m_speed = 3;
    Routine jumping_;
    Vector3 m_defaultPos{0, 0, 0};
};
