#pragma once
// A sliding double door, which is open while another collider overlaps its trigger.
#include "engine/physics/Collider.h"

class TransMoveDoorCom : public Component {
    REFLECTED
public:
    void Start() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void Update() override;

private:
    struct Leaf {
        Ref<GameObject> object;
        Vector3 closed, open;
    };
    void Slide(bool open);
    template <class Test>
    void Forget(Test test);
    Ref<GameObject> LeftDoor_, RightDoor_;
    std::vector<Leaf> leaves_;
    std::vector<Ref<Collider>> inside_;
};
