#pragma once
// Whatever drives in the world. It sets off when nobody of its yard will come too near until it is there: so they pass side by side, and who
// stands and turns has room. After ten seconds it goes all the same, so that nobody blocks the yard for good.
#include "core/BaseFSMCom.h"
#include "engine/tween/Tween.h"

class BaseCarCom : public BaseFSMCom {
    REFLECTED
public:
    using Route = std::vector<Vector3>;  // the corners from where it is to the end. It turns on the way, and keeps its height
    virtual float GetNormalSpeed() const { return 3; }
    virtual bool IsLoaded() const { return false; }
    Routine Drive(std::vector<Route> routes);    // the first of them that is free
    Routine TurnTo(float angle, float seconds);  // in the world
    void Stop();                                 // where it is; a new way begins with that
    void Update() override;

private:
    Routine Go(std::vector<Route> routes);
    bool IsBlocked(const Route& route) const;
    float Left() const;  // seconds until it is there
    Vector3 PositionAfter(float seconds) const;
    Routine leg_;
    Tween drive_;
    Route route_;
    Vector3 before_{0, 0, 0};
};
