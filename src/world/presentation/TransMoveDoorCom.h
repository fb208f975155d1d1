#pragma once
// A sliding double door: open as long as somebody stands in its box.
#include "engine/scene/Object.h"

class TransMoveDoorCom : public Component {
    LISTED
public:
    void Start() override;
    void OnTriggerEnter(Collider& who) override;
    void OnTriggerExit(Collider& who) override;

private:
    struct Leaf {
        Ref<GameObject> object;
        Vector3 closed, open;
    };
    void Slide(bool open);
    Ref<GameObject> LeftDoor_, RightDoor_;
    std::vector<Leaf> leaves_;
    int inside_ = 0;
};
