#pragma once
// A vehicle. Before it drives, it waits until its route keeps enough distance from the other vehicles of the same parent object. After ten
// seconds it drives anyway, so that no vehicle blocks the yard for good.
#include "core/BaseFSMCom.h"
#include "engine/tween/Tween.h"

class BaseCarCom : public BaseFSMCom {
    REFLECTED
public:
    using Route = std::vector<Vector3>;  // corners after the current position; their heights are ignored
    virtual float GetNormalSpeed() const { return 3; }
    virtual bool IsLoaded() const { return false; }
    Routine Drive(std::vector<Route> routes);    // takes the first free route, or after ten seconds routes[0]
    Routine TurnTo(float angle, float seconds);  // `angle` in the world, in degrees
    void Stop();                                 // stops where it is; Drive() does this first
    void Update() override;

private:
    Routine Go(std::vector<Route> routes);
    bool IsBlocked(const Route& route) const;
    float Left() const;  // seconds until the vehicle arrives
    Vector3 PositionAfter(float seconds) const;
    Routine leg_;
    Tween drive_;
    Route route_;
    Vector3 before_{0, 0, 0};
};
