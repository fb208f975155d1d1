#pragma once
// The landed fish of a wharf, in its hopper: the more there are, the higher they lie. A sign stands over it while no more fit in.
#include "engine/scene/Object.h"

enum class SeafoodType;

class FishObj : public Component {
    REFLECTED
public:
    void Init(SeafoodType type, int capacity);  // so many fill it
    void SetCount(int count);

private:
    void ShowFull(GameObject& sign, bool on);
    Ref<GameObject> load_;
    int capacity_ = 1, count_ = 0;
};
