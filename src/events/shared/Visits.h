#pragma once
// What a building and its guests agree on: where its doors are, which place inside a guest gets, and what happens when he comes in.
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
    virtual Vector3 GetEndPoint() = 0;  // where guests go afterwards, unless they came from somewhere
    // Where the next guest comes in, and goes out: where many do, each gets another place beside the gate.
    virtual Vector3 NextEnterPoint() { return GetEnterPoint(); }
    virtual Vector3 NextExitPoint() { return GetExitPoint(); }
    virtual BigInteger VisitWorth() { return 0; }  // that a guest pays at its door

protected:
    ~ITownPointProvider() = default;
};

// One place inside. It is lent to a guest for his visit.
class VisitorData : public Tracked {
public:
    VisitorData(const GameObject& place, ITownPointProvider& building);
    const Vector3 TargetPosition;
    const float Facing;  // the way he looks there, in degrees
    Vector3 EndPosition;
    Vector3 EnterPosition() const { return building_.GetEnterPoint(); }
    Vector3 ExitPosition() const { return building_.GetExitPoint(); }
    Vector3 NextEnterPosition() const { return building_.NextEnterPoint(); }
    Vector3 NextExitPosition() const { return building_.NextExitPoint(); }
    BigInteger Price() const { return building_.VisitWorth(); }
    Signal<VisitorCom&> OnEnterBuilding;  // at the door: now he pays

private:
    ITownPointProvider& building_;
};

// Every building that guests visit.
struct IVisitorDataProvider {
    virtual VisitorData* GetVisitorData() = 0;  // a place, or none
    virtual void RecycleVisitorData(VisitorData& data) = 0;
    virtual BigInteger VisitWorth() = 0;        // to who finds a place there

protected:
    ~IVisitorDataProvider() = default;
};

// The places of a building, free ones and taken ones.
class VisitPlaces {
public:
    // One for each child of the root.
    void Add(const GameObject& root, ITownPointProvider& building, const Callback<void(VisitorCom&)>& onEnter);
    VisitorData* Take();   // any free one, or none
    VisitorData* Share();  // any, whoever stands there
    bool GiveBack(const VisitorData& place);  // false when it belongs to another building

private:
    struct Place {
        std::unique_ptr<VisitorData> data;
        bool isTaken = false;
    };
    std::vector<Place> places_;
};
