#pragma once
// The restaurant as a building: an empty plot, then a building site, then the finished house. RestaurantMainCom manages its kitchen and guests.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class CommunityCom;
class GridLayoutGroup3DCom;
class RestaurantMainCom;
class SushiCom;

class RestaurantManagerCom : public Component {
    REFLECTED
public:
    void Initial();  // call it when the scene is set up
    bool IsInit() const { return isOpen_; }
    RestaurantMainCom* GetRestaurantMainCom() const;

    // The carriage stops at OutsideBoxPosition(). AddACaseToOutsideHeap() puts a box onto the heap outside the restaurant. If the heap has
    // no space, the box is lost and the function returns false.
    Vector3 OutsideBoxPosition() const;
    bool AddACaseToOutsideHeap(GameObject* box);
    GridLayoutGroup3DCom& GridLayoutGroup() const;  // the heap of boxes outside the restaurant

    // GetSushi() takes a dish from its pool, ReleaseSushi() puts it back.
    static SushiCom* GetSushi(SeafoodType type, int lv);
    static void ReleaseSushi(SushiCom* dish);

private:
    void Open();
    void ShowVillage();
    Ref<CommunityCom> village_;  // the village beside the restaurant
    bool isOpen_ = false;
};
