#pragma once
// The crane of a wharf. It lifts the catch off the ship and swings it to the hopper.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EventArgs;
class WharfModel;

class CraneCom : public Component {
    REFLECTED
public:
    static constexpr float CatchDelay = 2.1f;  // seconds after the ship has stopped
    void Init(WharfModel* wharf, GameObject* crane);
    void LateUpdate() override;

private:
    void Catch(const EventArgs& args);
    Routine Unload();
    void TakeApart();
    void Drop();
    void Swing(float angle, float seconds);
    void Lower(float length, float seconds);
    Ref<WharfModel> wharf_;
    int caught_ = 0;  // number of fish that the net shows
    Ref<GameObject> crane_;
    Ref<GameObject> rotor_, wire_, hook_, net_;  // exist only while the crane works
    Routine work_;
    Vector3 wireEnd_{0, 0, 0};  // local to the wire
    float overShip_ = -60, overHopper_ = -155;
};
