#pragma once
// The horse and cart that bring boxes of raw fish from the factory to the restaurant. The carriage sets off when boxes are on the heap,
// takes all of them, and then returns. The horse finds the path; the cart follows it.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class RestaurantManagerCom;
class RestaurantRawBeltCom;

class RestaurantCarriageCom : public Component {
    REFLECTED
public:
    void Init(RestaurantRawBeltCom& belt, RestaurantManagerCom& restaurant);  // starts the carriage's work
    const std::vector<Ref<GameObject>>& boxList() const { return load_; }
    void OnEnable() override;
    void LateUpdate() override;

private:
    Routine Work();
    Routine Drive(Vector3 place);
    void Load();
    void PutBox();
    Ref<GameObject> horse_, cart_;
    Ref<GameObject> road_;  // its children: corners of the path, which avoids market and square
    Ref<RestaurantRawBeltCom> belt_;
    Ref<RestaurantManagerCom> restaurant_;
    std::vector<Ref<GameObject>> load_;
    Vector3 home_{0, 0, 0};
    float pace_ = 1;
};
