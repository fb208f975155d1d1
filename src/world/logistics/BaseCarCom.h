#pragma once
// Whatever drives in the world. It sets off when nobody of its yard will come too near until it is there: so they pass side by side, and who
// stands and turns has room. After ten seconds it goes all the same, so that nobody blocks the yard for good.
#include "core/BaseFSMCom.h"
#include "engine/tween/Tween.h"

class BaseCarCom : public BaseFSMCom {
    LISTED
public:
    using Way = std::vector<Vector3>;  // the corners from where it is to the end. It turns on the way, and keeps its height
    virtual float GetNormalSpeed() const { return 3; }
    virtual bool IsLoaded() const { return false; }
    Routine Drive(std::vector<Way> ways);        // the first of them that is free
    Routine TurnTo(float angle, float seconds);  // in the world
    void Stop();                                 // where it is; a new way begins with that
    void Update() override;

private:
    Routine Go(std::vector<Way> ways);
    bool IsBlocked(const Way& way) const;
    float Left() const;  // seconds until it is there
    Vector3 PlaceIn(float seconds) const;
    Routine leg_;
    Tween drive_;
    Way way_;
    Vector3 before_{0, 0, 0};
};
