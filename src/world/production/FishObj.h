#pragma once
// The fish in a hopper, a cook's tub or a box: the more there are, the higher the heap. In a hopper, the child "Full" is a sign that is
// shown while the hopper is full.
#include "engine/scene/Object.h"

enum class SeafoodType;

class FishObj : public Component {
    REFLECTED
public:
    void Init(SeafoodType type, int capacity);  // `capacity`: number of fish in a full heap
    void SetCount(int count);

private:
    void ShowFull(GameObject& sign, bool on);
    Ref<GameObject> load_;
    int capacity_ = 1, count_ = 0;
};
