#pragma once
// A hoist trolley. It rides round its rail for ever: over its wharf's packing station it lets down its hook for a box, and over the raw
// belt it puts the box down. It is unseen until there is a wharf.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class RestaurantRawBeltCom;
class Spline;
class WharfCom;

class RestaurantRawMachineCom : public Component {
    REFLECTED
public:
    static constexpr float Speed = 4;  // metres a second
    // Its places are metres along the rail. It begins so far before its wharf.
    void Init(RestaurantRawBeltCom& belt, WharfCom& wharf, float takes, float puts, float before);
    WharfCom* GetWharfCom() const { return wharf_.Get(); }  // whose boxes it fetches
    GameObject* GetBoxTrans() const;  // what it carries, or itself
    void OnEnable() override;

private:
    static constexpr float HookTime = 0.5f;
    void ShowLook();
    Routine Work();
    Routine PlayPutOnAnim();
    Routine PlayPutDownAnim();
    Routine Ride(float place);
    void Stand(float place);
    void Lower(float height);
    void Take();
    Ref<RestaurantRawBeltCom> belt_;
    Ref<WharfCom> wharf_;
    Ref<GameObject> box_;
    float railPosition_ = 0, takes_ = 0, puts_ = 0;
};
