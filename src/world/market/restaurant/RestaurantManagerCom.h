#pragma once
// The restaurant as a building: an empty plot, then a building site, then the house whose kitchen and guests RestaurantMainCom knows.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class CommunityCom;
class GridLayoutGroup3DCom;
class RestaurantMainCom;
class SushiCom;

class RestaurantManagerCom : public Component {
    REFLECTED
public:
    void Initial();  // when the scene is set up
    bool IsInit() const { return isOpen_; }
    RestaurantMainCom* GetRestaurantMainCom() const;

    // Where the carriage stops, and who gets its boxes. What finds no place is lost.
    Vector3 OutsideBoxPosition() const;
    bool AddACaseToOutsideHeap(GameObject* box);
    GridLayoutGroup3DCom& GridLayoutGroup() const;  // the heap

    // A dish from its pool, and back into it.
    static SushiCom* GetSushi(SeafoodType type, int lv);
    static void ReleaseSushi(SushiCom* dish);

private:
    void Open();
    void ShowVillage();
    Ref<CommunityCom> village_;  // sends its people here
    bool isOpen_ = false;
};
