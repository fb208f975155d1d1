#pragma once
// A soft shadow that follows a thing over ground of several heights, and shrinks as the thing rises.
#include "engine/scene/Object.h"

struct Ground {  // an area, and higher or lower ones within it
    std::vector<Vector3> points;
    float groundY = 0;
    std::vector<Ground> childrens;  // the lowest first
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
