#pragma once
// The horse and cart between the piers and the restaurant. It sets off as soon as boxes lie on the heap, takes all of them, and comes
// home for the next. The horse finds the way; the cart rolls behind it.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class RestaurantManagerCom;
class RestaurantRawBeltCom;

class RestaurantCarriageCom : public Component {
    REFLECTED
public:
    void Init(RestaurantRawBeltCom& belt, RestaurantManagerCom& restaurant);  // it works from now on
    const std::vector<Ref<GameObject>>& boxList() const { return load_; }
    void OnEnable() override;
    void LateUpdate() override;

private:
    Routine Work();
    Routine Drive(Vector3 place);
    void Load();
    void PutBox();
    Ref<GameObject> horse_, cart_;
    Ref<GameObject> road_;  // its corners on the quay: it keeps out of market and square
    Ref<RestaurantRawBeltCom> belt_;
    Ref<RestaurantManagerCom> restaurant_;
    std::vector<Ref<GameObject>> load_;
    Vector3 home_{0, 0, 0};
    float pace_ = 1;
};
