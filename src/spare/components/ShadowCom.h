#pragma once
// A shadow that follows an object over ground of several heights, and gets smaller when the object rises.
#include "engine/scene/Object.h"

struct Ground {  // an area, with higher or lower areas inside it
    std::vector<Vector3> points;
    float groundY = 0;
    std::vector<Ground> childrens;  // lowest first
    void Add(Ground g);
    bool IsInArea(Vector3 p) const;
    float GetYByPos(Vector3 pos) const;
};

class ShadowCom : public Component {
    REFLECTED
public:
    static GameObject* CreateShadow(float p, GameObject* t, Ground g);
    void FixedUpdate() override;

private:
    Ref<GameObject> m_target;
    std::unique_ptr<Ground> m_ground;
    float m_plusValue = 2.5f;
};
