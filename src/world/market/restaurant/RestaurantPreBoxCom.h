#pragma once
// Cardboard boxes for raw fish: an open one that fills up at a packing station, and the closed one that travels to the restaurant.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class GridLayoutGroup3DCom;

class RestaurantPreBoxCom : public Component {
    REFLECTED
public:
    static GameObject* Make(SeafoodType type, int count, GameObject* parent = nullptr);  // from their pool
    static void Remove(GameObject* box);                                                 // back to it
    static bool Lay(GameObject* box, GridLayoutGroup3DCom& heap);                        // false: it found no place there, and is lost
    SeafoodType type() const { return type_; }
    int count() const { return count_; }  // raw crates in it

private:
    SeafoodType type_ = SeafoodType::Salmon;
    int count_ = 0;
};

class RestaurantPreInBoxCom : public Component {
    REFLECTED
public:
    void Set(SeafoodType type, int capacity);  // so many fill it
    int count() const { return count_; }
    void AddCount();
    void Close(float seconds);    // its flaps
    void Stretch(float seconds);  // the tape over them
    void Awake() override;

private:
    int count_ = 0;
};
