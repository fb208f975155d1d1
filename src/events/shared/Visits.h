#pragma once
// What a building and its visitors share: the positions of its doors, the places inside, and the payment at the door.
#include <memory>
#include <vector>

#include "engine/Math.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class GameObject;
class VisitorCom;

struct ITownPointProvider {
    virtual Vector3 GetEnterPoint() = 0;
    virtual Vector3 GetExitPoint() = 0;
    virtual Vector3 GetEndPoint() = 0;  // where visitors go after a visit, unless they return to their start
    // Where the next visitor enters and leaves. Rides spread their visitors over several positions beside the gate.
    virtual Vector3 NextEnterPoint() { return GetEnterPoint(); }
    virtual Vector3 NextExitPoint() { return GetExitPoint(); }
    virtual BigInteger VisitWorth() { return 0; }  // coins that a visitor pays at the door

protected:
    ~ITownPointProvider() = default;
};

// A place inside a building for a visitor. Several visitors may share it.
class VisitorData : public Tracked {
public:
    VisitorData(const GameObject& place, ITownPointProvider& building);
    const Vector3 TargetPosition;
    const float Facing;  // direction that the visitor faces at this place, in degrees
    Vector3 EndPosition;
    Vector3 EnterPosition() const { return building_.GetEnterPoint(); }
    Vector3 ExitPosition() const { return building_.GetExitPoint(); }
    Vector3 NextEnterPosition() const { return building_.NextEnterPoint(); }
    Vector3 NextExitPosition() const { return building_.NextExitPoint(); }
    BigInteger Price() const { return building_.VisitWorth(); }
    Signal<VisitorCom&> OnEnterBuilding;  // triggered at the door, when the visitor pays

private:
    ITownPointProvider& building_;
};

// A building that lends its places to visitors.
struct IVisitorDataProvider {
    virtual VisitorData* GetVisitorData() = 0;  // a place inside for one visit; null if the building can't lend one
    virtual void RecycleVisitorData(VisitorData& data) = 0;
    virtual BigInteger VisitWorth() = 0;  // coins for a visit

protected:
    ~IVisitorDataProvider() = default;
};

// The places of a building, free and taken ones.
class VisitPlaces {
public:
    // Adds a place for each child of `root`.
    void Add(const GameObject& root, ITownPointProvider& building, const Callback<void(VisitorCom&)>& onEnter);
    VisitorData* Take();                      // a random free place, or null
    VisitorData* TakeOrShare();               // a free place if possible, otherwise any; null if the building has none
    bool GiveBack(const VisitorData& place);  // false if the place belongs to another building

private:
    struct Place {
        std::unique_ptr<VisitorData> data;
        bool isTaken = false;
    };
    std::vector<Place> places_;
};
