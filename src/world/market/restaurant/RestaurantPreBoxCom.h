#pragma once
// Cardboard boxes for raw fish: the closed box that is carried to the restaurant, and the open one that is filled at a packing station.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class GridLayoutGroup3DCom;

class RestaurantPreBoxCom : public Component {
    REFLECTED
public:
    static GameObject* Make(SeafoodType type, int count, GameObject* parent = nullptr);  // takes a box from the pool
    static void Remove(GameObject* box);                                                 // returns it to the pool
    static bool Put(GameObject* box, GridLayoutGroup3DCom& heap);                        // false: the heap has no space, and the box is removed
    SeafoodType type() const { return type_; }
    int count() const { return count_; }  // raw crates in the box

private:
    SeafoodType type_ = SeafoodType::Salmon;
    int count_ = 0;
};

class RestaurantPreInBoxCom : public Component {
    REFLECTED
public:
    void Set(SeafoodType type, int capacity);  // `capacity`: crates that fill the box
    int count() const { return count_; }
    void AddCount();
    void Close(float seconds);    // folds the flaps
    void Stretch(float seconds);  // stretches the tape over the flaps
    void Awake() override;

private:
    int count_ = 0;
};
