#pragma once
// A vehicle among people. While it drives, people who would step in front of it wait at the side, and people on the road run.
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
    Routine WaitForPeople();  // before the vehicle sets off: waits until nobody walks on its path, at most 4 seconds

private:
    bool IsFree() const;
    std::vector<Vector3> PathAhead(Vector3 velocity) const;
    float HasteOf(const NavAgent& agent, const std::vector<Vector3>& way, float reach) const;  // `reach`: metres of the path that count
    Vector2 size_{2.4f, 6};  // width and length
    Ref<GameObject> road_;   // its children are points along the path; null: the vehicle drives straight on
    Vector3 before_{0, 0, 0};
    std::vector<Ref<WorkerBaseCom>> warned_;
};
