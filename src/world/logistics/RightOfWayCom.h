#pragma once
// A vehicle among people. While it drives, who would step before it waits at the side, and who is on the road already runs.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class NavAgent;
class WorkerBaseCom;

class RightOfWayCom : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    Routine WaitForPeople();  // before it sets out: until nobody walks on its way, or no longer gives way

private:
    bool IsFree() const;
    std::vector<Vector3> PathAhead(Vector3 velocity) const;
    float HasteOf(const NavAgent& legs, const std::vector<Vector3>& way, float soon) const;
    Vector2 size_{2.4f, 6};  // width and length
    Ref<GameObject> road_;   // its children lie along the way; without one it drives straight on
    Vector3 before_{0, 0, 0};
    std::vector<Ref<WorkerBaseCom>> warned_;
};
