#pragma once
// A fish that jumps out of the water, once or repeatedly, and is invisible in between.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class JumpFishCom : public Component {
    REFLECTED
public:
    void Init();
    void Play(GameObject* target = nullptr);  // one jump, towards `target` if it isn't null
    void StartJump(int jumpTimes, GameObject* target = nullptr);
    void EndJump();  // a fish that is in the air still comes down

private:
    float Leap() const { return 2.1f / m_speed; }  // seconds that a jump takes
    Routine Jump(int times, Ref<GameObject> target);
    Ref<GameObject> m_fish, m_magicBuffPos;  // m_magicBuffPos: where the splash appears
    float m_speed = 3;
    Routine jumping_;
    Vector3 m_defaultPos{0, 0, 0};
};
