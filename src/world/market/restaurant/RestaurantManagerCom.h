#pragma once
// The restaurant as a building: an empty plot, then a building site, then the house whose kitchen and guests RestaurantMainCom knows.
#include "engine/scene/Object.h"

class CommunityCom;
class RestaurantMainCom;

class RestaurantManagerCom : public Component {
    LISTED
public:
    void Initial();  // when the scene is set up
    bool IsInit() const { return isOpen_; }
    RestaurantMainCom* GetRestaurantMainCom() const;

    // Where the carriage stops, and who gets its boxes. What finds no place is lost.
    Vector3 OutsideBoxPosition() const;
    bool AddACaseToOutsideHeap(GameObject* box);

private:
    void Open();
    void ShowVillage();
    Ref<CommunityCom> village_;  // sends its people here
    bool isOpen_ = false;
};
